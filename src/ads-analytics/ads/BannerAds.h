#pragma once

#include "ads-analytics/ads/AdServiceAnalyticsListener.h"
#include "ads-analytics/ads/AdsRestrictionChain.h"
#include "engine/core/EventListener.h"

#include <optional>
#include <string>

// Banners or medium rectangles, which are shown beside the game. An ad that is requested before it has loaded
// appears as soon as it has, unless it was hidden meanwhile.
//
// Without any configured ad units, CanShow succeeds and Show fails.
class BannerAds : public EventListener {
public:
    // Without a unit of its own, the format is off. `hasUnits` is whether any format has one.
    BannerAds(AdFormat format, std::string unit, bool hasUnits, AdsRestrictionChain rules,
              IAnalytics& analytics, TestAdNetwork& network);

    // To be called once the network is ready.
    void Initialize();
    void Dispose() { StopListening(); }

    CanShowResult CanShow(const std::string& placement) const;
    AdShowResult Show(std::string placement, AdPlace place = {});
    void Hide();

private:
    struct Request {
        std::string placement;
        AdPlace place;
    };

    void ListenToNetwork();
    void OnLoaded();
    void OnLoadFailed();
    AdShowResult Display(const std::string& placement, AdPlace place);

    AdFormat _format;
    std::string _unit;
    bool _hasUnits;
    AdsRestrictionChain _rules;
    AdServiceAnalyticsListener _events;
    TestAdNetwork& _network;

    bool _isCreated = false, _isLoaded = false, _isVisible = false;
    std::optional<Request> _asked;
    std::string _latestPlacement = "unknown";
};
