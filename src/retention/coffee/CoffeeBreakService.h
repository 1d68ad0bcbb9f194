#pragma once

#include "SharedCode/Ids.h"
#include "ads-analytics/ads/BaseAdsRestriction.h"
#include "engine/core/Event.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/records/Record.h"
#include "framework/storage/IStorage.h"
#include "framework/time/DateTime.h"
#include "retention/coffee/CoffeeBreakSettings.h"

#include <cstdint>
#include <memory>
#include <string>

class FullscreenAdsService;
class IAnalytics;
class ITimeProvider;
class RewardService;
class StorageFactory;

// Persistent state.
struct CoffeeBreakData {
    int coffeeCount = 0;  // in the cup; may exceed its size while the feature is off
    std::int64_t breakEndTicks = 0;
    std::int64_t lastEarnTicks = 0;  // last coffee earned from an ad
    int lifetimeBreaks = 0;
    int lifetimeCoffees = 0;
    bool initialGranted = false;

    RECORD(CoffeeBreakData, (coffeeCount, "CoffeeCount"), (breakEndTicks, "BreakEndTicks"),
           (lastEarnTicks, "LastEarnTicks"), (lifetimeBreaks, "LifetimeBreaks"),
           (lifetimeCoffees, "LifetimeCoffees"), (initialGranted, "InitialGranted"))
};

enum class CoffeeSource { Rewarded, Interstitial, Reward };

enum class EarnFailure {
    Disabled = 1,
    BreakAlreadyActive,
    Cooldown,
    AdNotLoaded,
    AdAborted,
    AdFailed,
    RewardUnavailable
};

struct CoffeeEarnResult {
    int earned = 0;
    int coffeeCount = 0;            // in the cup after this
    bool isBreakActivated = false;  // a full cup started or extended a break
};

// Coffees, most of them earned from ads, fill a cup. A full cup starts a break without interstitials.
class CoffeeBreakService final : public Kept {
public:
    // Without rewards, ads can't earn coffees.
    CoffeeBreakService(StorageFactory& storages, IConfigProvider<CoffeeBreakSettings>& settings,
                       IAnalytics& analytics, ITimeProvider& time, RewardService* rewards);
    void SetRewardResolver(RewardService* rewards) { _rewards = rewards; }

    Event<> OnCoffeesChanged;
    Event<> OnBreakActivated;
    Event<> OnBreakExpired;

    bool IsEnabled() const { return Settings()->isEnabled; }
    int CoffeeCount();
    int CupSize() const;
    int BreakDurationMinutes() const { return Settings()->durationMinutes; }
    RewardId RewardOfAd() const { return RewardId(Settings()->rewardedRewardId); }
    int InterstitialValue() const { return Settings()->interstitialValue; }
    int EarnCooldownSeconds() const { return Settings()->earnCooldownSeconds; }
    // Whether a coffee was ever earned from an ad, or a cup ever full.
    bool HasUsageHistory() const;

    // There is no timer: a break ends with the first query after its end time.
    bool IsBreakActive();
    TimeSpan BreakRemaining();
    bool IsInterstitialSuppressed() { return IsEnabled() && IsBreakActive(); }

    Result<EarnFailure> CanEarn(CoffeeSource source);
    // Shows a rewarded ad and credits its coffees.
    Task<Result<CoffeeEarnResult, EarnFailure>> WatchRewardedAndEarnAsync(FullscreenAdsService* ads,
                                                                          std::string placement);
    // Credits the coffees of this source if CanEarn() allows it.
    void Credit(CoffeeSource source);
    // Credits coffees from a reward, even during a break or cooldown. While the feature is off, they are
    // saved for later.
    CoffeeEarnResult Grant(int amount);

    void LogWidgetTapped(const std::string& surface);

    void DebugAddCoffee() { Earn(CoffeeSource::Rewarded, 1); }
    void DebugActivateBreak();
    void DebugForceExpire();
    void DebugResetCooldown();
    void DebugResetData();

private:
    std::shared_ptr<const CoffeeBreakSettings> Settings() const { return _settings.GetConfig(); }
    DateTime ClockTime(std::int64_t ticks) const;
    void Save() { _storage->Save(_data); }
    void PourInitialCoffees();
    void DrinkFullCups();
    bool Fill(std::int64_t coffees);
    void BeginBreak();
    void CorrectEnd();
    int CoffeesOfAd() const;
    CoffeeEarnResult Earn(CoffeeSource source, int amount);
    void LogEarned(CoffeeSource source, int amount, int before, int after, int cupSize);
    void LogFailure(CoffeeSource source, EarnFailure failure);

    std::unique_ptr<IStorage<CoffeeBreakData>> _storage;
    CoffeeBreakData& _data;
    IConfigProvider<CoffeeBreakSettings>& _settings;
    IAnalytics& _analytics;
    ITimeProvider& _time;
    RewardService* _rewards;
};

class CoffeeBreakAdsRestriction final : public BaseAdsRestriction {
public:
    explicit CoffeeBreakAdsRestriction(CoffeeBreakService& coffee)
        : BaseAdsRestriction(AdFormat::Interstitial), _coffee(coffee) {}

private:
    bool Allows(const std::string&) override { return !_coffee.IsBreakActive(); }

    CoffeeBreakService& _coffee;
};
