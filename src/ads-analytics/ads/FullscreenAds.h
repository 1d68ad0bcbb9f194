#pragma once

#include "ads-analytics/ads/AdEvents.h"
#include "ads-analytics/ads/AdsRestrictionChain.h"
#include "ads-analytics/inventories/AdInventory.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"

#include <memory>
#include <optional>

// Interstitials, or rewarded ads: asks the rules, shows the best ad there is, and tells how it went.
//
// A game for which no ad units exist has no inventory. It may ask for ads as ever, and after a moment each
// show fails.
class FullscreenAds final : public Kept, public EventListener {
public:
    FullscreenAds(AdFormat format, bool isOn, AdsRestrictionChain rules, IAnalytics& analytics,
                  TestAdNetwork& network, std::unique_ptr<AdInventory> inventory,
                  std::unique_ptr<IConfigProvider<bool>> alwaysRewards);

    // Once the network can load. Until then, and while the format is off, nothing is loaded by itself.
    void Initialize();
    void Dispose();

    // Whether the rules allow an ad and one is ready. Asking sees to it that one gets loaded.
    CanShowResult CanShow(const std::string& placement);
    // The same for those who only look.
    bool IsReady(const std::string& placement) const;
    // Over when the ad is closed. A second one while one is up fails.
    Task<AdShowResult> Show(std::string placement);
    // For a moment that was good for an ad and went by without one.
    void LogMissedOpportunity(const ShowFailure& reason);

    Event<> OnReadyChanged;

private:
    enum class Outcome { Completed, Dismissed, Failed };

    void ListenToNetwork();
    Task<AdShowResult> TryToShow(std::string placement);
    Task<Outcome> Present(std::string placement);
    bool Counts(Outcome outcome) const;
    void Report(const AdShowResult& result);
    void End(Outcome outcome);

    AdFormat _format;
    bool _isOn;
    AdsRestrictionChain _rules;
    AdEvents _events;
    TestAdNetwork& _network;
    std::unique_ptr<AdInventory> _inventory;
    std::unique_ptr<IConfigProvider<bool>> _alwaysRewards;

    std::string _latestPlacement;
    std::optional<Completion<Outcome>> _showing;
    bool _isRewardEarned = false;
};
