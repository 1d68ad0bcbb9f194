#pragma once

#include "ads-analytics/ads/AdServiceAnalyticsListener.h"
#include "ads-analytics/ads/AdsRestrictionChain.h"
#include "ads-analytics/inventories/MaxFullscreenInventory.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"

#include <memory>
#include <optional>

enum class AdShowOutcome { Completed, Dismissed, Failed };

// Interstitials or rewarded ads: checks the rules, shows the best loaded ad and reports the result.
//
// Without any configured ad units there is no inventory: CanShow succeeds, and Show fails after a moment.
class FullscreenAdsService final : public Kept, public EventListener {
public:
    FullscreenAdsService(AdFormat format, bool isOn, AdsRestrictionChain rules, IAnalytics& analytics,
                         TestAdNetwork& network, std::unique_ptr<MaxFullscreenInventory> inventory,
                         std::unique_ptr<IConfigProvider<bool>> alwaysRewards);

    // To be called once the network is ready. Before that, and while the format is off, no ads are preloaded.
    void Initialize();
    void Dispose();

    // Whether the rules allow an ad and one is ready. If none is ready, starts loading one.
    CanShowResult CanShow(const std::string& placement);
    // The same without starting a load.
    bool IsReady(const std::string& placement) const;
    // Completes when the ad is closed. Fails while another one is shown.
    Task<AdShowResult> Show(std::string placement);
    // Reports an opportunity for an ad that has passed without one.
    void LogMissedOpportunity(const ShowFailure& reason);

    Event<> OnReadyChanged;

private:
    void ListenToNetwork();
    Task<AdShowResult> TryToShow(std::string placement);
    Task<AdShowOutcome> Present(std::string placement);
    bool Counts(AdShowOutcome outcome) const;
    void Report(const AdShowResult& result);
    void End(AdShowOutcome outcome);

    AdFormat _format;
    bool _isOn;
    AdsRestrictionChain _rules;
    AdServiceAnalyticsListener _events;
    TestAdNetwork& _network;
    std::unique_ptr<MaxFullscreenInventory> _inventory;
    std::unique_ptr<IConfigProvider<bool>> _alwaysRewards;

    std::string _latestPlacement;
    std::optional<Completion<AdShowOutcome>> _showing;
    bool _isRewardEarned = false;
};
