#pragma once

#include "ads-analytics/ads/AdEvents.h"
#include "ads-analytics/ads/AdsRestrictionChain.h"
#include "engine/core/EventListener.h"

#include <optional>
#include <string>

// Banners, or medium rectangles: ads beside the game. One that is asked for before it has loaded comes when
// it has, unless it was hidden meanwhile.
class BannerAds : public EventListener {
public:
    BannerAds(AdFormat format, std::string unit, AdsRestrictionChain rules, IAnalytics& analytics,
              TestAdNetwork& network);

    // Once the network can load. Without a unit the format is off.
    void Initialize();
    void Dispose() { StopListening(); }

    CanShowResult CanShow(const std::string& placement) const { return _rules.CanShow(placement); }
    AdShowResult Show(std::string placement, AdPlace place = {});
    void Hide();

private:
    struct Request {
        std::string placement;
        AdPlace place;
    };

    void OnLoaded();
    AdShowResult Display(const std::string& placement, AdPlace place);

    AdFormat _format;
    std::string _unit;
    AdsRestrictionChain _rules;
    AdEvents _events;
    TestAdNetwork& _network;

    bool _isCreated = false, _isLoaded = false;
    std::optional<Request> _asked;
    std::string _latestPlacement = "unknown";
};
