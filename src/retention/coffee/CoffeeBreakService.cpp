/*
 * Collects coffees in a cup and turns each full cup into a timed break. While the feature is
 * enabled, earnings pass through Earn to Fill, which splits the total into breaks and a remainder,
 * and BeginBreak then starts or extends the break. No timer runs here: a break's expiry is noticed
 * when IsBreakActive is called. Queries such as CoffeeCount and IsBreakActive first bring the data
 * up to date, so they can save, log and raise events.
 */
#include "retention/coffee/CoffeeBreakService.h"

#include "ads-analytics/ads/FullscreenAdsService.h"
#include "engine/core/ClampedCount.h"
#include "engine/core/Guard.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/RewardHandler.h"

#include <algorithm>

constexpr DateTime EndOfTime = DateTime::Of(9999, 12, 31);
constexpr int MaxCoffees = 1000;  // limits stored counts, in case the file is damaged

static std::string NameOf(CoffeeSource source) {
    if (source == CoffeeSource::Interstitial) return "interstitial";
    return source == CoffeeSource::Reward ? "reward" : "rewarded";
}

static std::string NameOf(EarnFailure failure) {
    static constexpr const char* names[] = {"disabled", "break_active", "cooldown",          "ad_not_loaded",
                                            "aborted",  "ad_failed",    "reward_unavailable"};
    // The first name belongs to the value 1, so the names must stay in the order of the enum.
    return names[int(failure) - 1];
}

static EarnFailure FailureOf(const ShowFailure& ad) {
    if (ad.code == ShowFailure::NotLoaded) return EarnFailure::AdNotLoaded;
    if (ad.code == ShowFailure::RewardAborted) return EarnFailure::AdAborted;
    return EarnFailure::AdFailed;
}

// The reward service may be null. An ad is then worth 0 coffees, and CanEarn refuses the Rewarded
// source.
CoffeeBreakService::CoffeeBreakService(StorageFactory& storages,
                                       IConfigProvider<CoffeeBreakSettings>& settings, IAnalytics& analytics,
                                       ITimeProvider& time, RewardService* rewards)
    : _storage(storages.Create<CoffeeBreakData>("CoffeeBreak/data", {})),
      _data(_storage->Load()),
      _settings(settings),
      _analytics(analytics),
      _time(time),
      _rewards(rewards) {
    // Fill begins one break per full cup in a loop, so this also bounds the work for a stored
    // count: 1000 coffees and a cup of 5 make 200 breaks.
    _data.coffeeCount = ClampedCount(_data.coffeeCount, MaxCoffees);
}

// While the feature is enabled, full cups are turned into breaks first, so the result is below
// CupSize. While it is disabled, saved coffees can exceed a cup.
int CoffeeBreakService::CoffeeCount() {
    DrinkFullCups();
    return _data.coffeeCount;
}

// At least 1, because Fill and Earn divide by it.
int CoffeeBreakService::CupSize() const {
    return std::max(Settings()->maxCoffees, 1);
}

// Clamps an end that lies too far ahead because the clock was set back: at most the length of all breaks so
// far, plus a day.
void CoffeeBreakService::CorrectEnd() {
    // At least one break is assumed, even if none has been counted. With 3 breaks of 30 minutes,
    // the end may lie up to 25.5 hours ahead.
    const int breaks = std::clamp(_data.lifetimeBreaks, 1, MaxCoffees);
    const DateTime latest = _time.Now() + breaks * std::chrono::minutes(BreakDurationMinutes()) + 24h;
    if (_data.breakEndTicks <= latest.Ticks()) return;
    _data.breakEndTicks = latest.Ticks();
    Save();
}

bool CoffeeBreakService::IsBreakActive() {
    // Must come first: a cup that is already full starts a break, and the answer has to include
    // it.
    DrinkFullCups();
    CorrectEnd();
    if (_data.breakEndTicks == 0) return false;
    if (_time.Now() < ClockTime(_data.breakEndTicks)) return true;
    // Cleared and saved before the event, so the expiry is reported once, and a listener that asks
    // again simply gets false.
    _data.breakEndTicks = 0;
    Save();
    _analytics.LogEvent("coffee_break_expired", {{"duration_min", BreakDurationMinutes()}});
    OnBreakExpired();
    return false;
}

TimeSpan CoffeeBreakService::BreakRemaining() {
    return IsBreakActive() ? ClockTime(_data.breakEndTicks) - _time.Now() : TimeSpan(0);
}

// The order of the checks decides which reason is reported when several apply.
Result<EarnFailure> CoffeeBreakService::CanEarn(CoffeeSource source) {
    using Answer = Result<EarnFailure>;
    if (!IsEnabled()) return Answer::Failure(EarnFailure::Disabled);
    if (IsBreakActive()) return Answer::Failure(EarnFailure::BreakAlreadyActive);
    const std::chrono::seconds cooldown(EarnCooldownSeconds());
    // Zero ticks mean nothing was earned yet, and a cooldown of 0 switches the check off. With 300
    // seconds and an earning at 12:00:00, the next is allowed from 12:05:00.
    if (cooldown > 0s && _data.lastEarnTicks != 0 && _time.Now() < ClockTime(_data.lastEarnTicks) + cooldown)
        return Answer::Failure(EarnFailure::Cooldown);
    // Asked before the ad is shown, so that nobody watches one that brings no coffees.
    if (source == CoffeeSource::Rewarded && CoffeesOfAd() == 0)
        return Answer::Failure(EarnFailure::RewardUnavailable);
    return Answer::Success();
}

Task<Result<CoffeeEarnResult, EarnFailure>> CoffeeBreakService::WatchRewardedAndEarnAsync(
    FullscreenAdsService* ads, std::string placement) {
    using Earned = Result<CoffeeEarnResult, EarnFailure>;
    auto failure = EarnFailure::AdFailed;
    if (const auto allowed = CanEarn(CoffeeSource::Rewarded); !allowed) {
        failure = allowed.Error();
    } else {
        AdShowResult shown;
        try {
            shown = co_await ads->Show(std::move(placement));
        } catch (const std::exception&) {
            LogCaught("CoffeeBreakService");
        }
        // CanEarn isn't asked again after the ad: if a break has begun meanwhile, the coffees
        // still count.
        if (shown) co_return Earned::Success(Earn(CoffeeSource::Rewarded, CoffeesOfAd()));
        failure = FailureOf(shown.Error());
    }
    LogFailure(CoffeeSource::Rewarded, failure);
    co_return Earned::Failure(failure);
}

// Applies the same checks without showing an ad. A refusal is only logged; the caller isn't told.
void CoffeeBreakService::Credit(CoffeeSource source) {
    if (const auto allowed = CanEarn(source); !allowed)
        LogFailure(source, allowed.Error());
    else
        Earn(source, source == CoffeeSource::Interstitial ? InterstitialValue() : CoffeesOfAd());
}

// Not subject to CanEarn, so neither a running break nor the cooldown stops it. While the feature
// is disabled, coffees are only saved, even beyond a full cup, and DrinkFullCups turns them into
// breaks once it is enabled.
CoffeeEarnResult CoffeeBreakService::Grant(int amount) {
    amount = std::max(amount, 0);
    if (IsEnabled()) return Earn(CoffeeSource::Reward, amount);
    const int before = _data.coffeeCount;
    // Added in 64 bits, so that the sum can't overflow before it is clamped.
    _data.coffeeCount = ClampedCount(std::int64_t(before) + amount);
    _data.lifetimeCoffees = ClampedCount(std::int64_t(_data.lifetimeCoffees) + amount);
    Save();
    LogEarned(CoffeeSource::Reward, amount, before, _data.coffeeCount, Settings()->maxCoffees);
    OnCoffeesChanged();
    return {.earned = amount, .coffeeCount = _data.coffeeCount};
}

void CoffeeBreakService::LogWidgetTapped(const std::string& surface) {
    _analytics.LogEvent(
        "coffee_widget_tapped",
        {{"surface", surface}, {"coffee_count", CoffeeCount()}, {"is_break_active", IsBreakActive()}});
}

void CoffeeBreakService::DebugActivateBreak() {
    _data.coffeeCount = 0;
    BeginBreak();
    OnCoffeesChanged();
}

void CoffeeBreakService::DebugForceExpire() {
    // Moving the end to the present lets the next call take the normal way of expiring, with its
    // log entry and event.
    if (_data.breakEndTicks != 0) _data.breakEndTicks = _time.Now().Ticks();
    IsBreakActive();
}

void CoffeeBreakService::DebugResetCooldown() {
    _data.lastEarnTicks = 0;
    Save();
}

void CoffeeBreakService::DebugResetData() {
    _data = {};
    Save();
    OnCoffeesChanged();
}

// Stored ticks are of the same kind, local or UTC, as the provider's time.
DateTime CoffeeBreakService::ClockTime(std::int64_t ticks) const {
    return DateTime(ticks, _time.Now().GetKind());
}

// Granted coffees alone don't count as use, because Grant leaves the time of the last earning
// alone.
bool CoffeeBreakService::HasUsageHistory() const {
    return _data.breakEndTicks != 0 || _data.lastEarnTicks != 0 || _data.lifetimeBreaks != 0;
}

void CoffeeBreakService::PourInitialCoffees() {
    // While the feature is disabled, the flag stays untouched. The first enabled call sets it for
    // good, even if the player has a history and gets nothing.
    if (!IsEnabled() || std::exchange(_data.initialGranted, true)) return;
    const auto settings = Settings();
    // The initial coffees alone never fill a cup of two or more: with a maximum of 5 and an
    // initial value of 8, the player gets 4.
    if (!HasUsageHistory())
        _data.coffeeCount =
            ClampedCount(std::int64_t(_data.coffeeCount) +
                         std::clamp(settings->initialValue, 0, std::max(settings->maxCoffees - 1, 0)));
    Save();
}

// A cup can also be full because coffees were saved while the feature was off, or because its size was
// reduced.
void CoffeeBreakService::DrinkFullCups() {
    if (!IsEnabled()) return;
    PourInitialCoffees();
    if (_data.coffeeCount >= CupSize()) Fill(_data.coffeeCount);
}

bool CoffeeBreakService::Fill(std::int64_t coffees) {
    const std::int64_t breaks = coffees / CupSize();
    // Must be stored before the breaks begin, because BeginBreak saves and raises an event. A
    // listener that reads the count would otherwise find the cup still full and empty it a second
    // time. With a cup of 5, 13 coffees make 2 breaks and leave 3.
    _data.coffeeCount = int(coffees % CupSize());
    for (std::int64_t i = 0; i < breaks; ++i) BeginBreak();
    Save();
    OnCoffeesChanged();
    return breaks > 0;
}

void CoffeeBreakService::BeginBreak() {
    const auto settings = Settings();
    const DateTime now = _time.Now(), end = ClockTime(_data.breakEndTicks);
    const bool isExtended = now < end;
    // A running break is extended from its end, not from now. At 12:00 with 30 minutes per break,
    // an end of 12:20 becomes 12:50; without a running break it is 12:30.
    const DateTime newEnd = (isExtended ? end : now) + std::chrono::minutes(settings->durationMinutes);
    _data.breakEndTicks = std::min(newEnd.Ticks(), EndOfTime.Ticks());
    CountUp(_data.lifetimeBreaks);
    Save();
    _analytics.LogEvent("coffee_break_activated", {{"duration_min", settings->durationMinutes},
                                                   {"coffee_max", settings->maxCoffees},
                                                   {"lifetime_breaks", _data.lifetimeBreaks},
                                                   {"extended", isExtended}});
    OnBreakActivated();
}

// Returns 0 if no reward is set, there is no reward service, or the reward contains no coffees.
int CoffeeBreakService::CoffeesOfAd() const {
    const RewardId reward = RewardOfAd();
    if (!reward || !_rewards) return 0;
    const Rewards rewards = _rewards->GetRewardsOrNone(
        reward, "[CoffeeCupCounter] Reward id \"{}\" is not in the rewards config.");
    return AmountIn(rewards, CurrencyIds::CoffeeCup);
}

CoffeeEarnResult CoffeeBreakService::Earn(CoffeeSource source, int amount) {
    // Comes first, so that the initial coffees are part of the count before and aren't logged as
    // earned here.
    PourInitialCoffees();
    amount = std::max(amount, 0);
    const int before = _data.coffeeCount;
    const std::int64_t total = std::int64_t(before) + amount;
    _data.lifetimeCoffees = ClampedCount(std::int64_t(_data.lifetimeCoffees) + amount);
    // Granted coffees don't start the cooldown.
    if (source != CoffeeSource::Reward) _data.lastEarnTicks = _time.Now().Ticks();
    // Logged ahead of Fill, so this entry precedes those of the breaks it causes. The count after
    // is therefore worked out in advance: 4 coffees plus 3 with a cup of 5 leave 2.
    LogEarned(source, amount, before, int(total % CupSize()), CupSize());
    const bool isFull = Fill(total);
    return {.earned = amount, .coffeeCount = _data.coffeeCount, .isBreakActivated = isFull};
}

void CoffeeBreakService::LogEarned(CoffeeSource source, int amount, int before, int after, int cupSize) {
    _analytics.LogEvent("coffee_earned", {{"source", NameOf(source)},
                                          {"amount", amount},
                                          {"coffee_count_before", before},
                                          {"coffee_count_after", after},
                                          {"coffee_max", cupSize}});
}

void CoffeeBreakService::LogFailure(CoffeeSource source, EarnFailure failure) {
    _analytics.LogEvent("coffee_earn_failed", {{"source", NameOf(source)}, {"reason", NameOf(failure)}});
}
