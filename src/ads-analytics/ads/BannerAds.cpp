#include "ads-analytics/ads/BannerAds.h"

#include "engine/core/Log.h"

BannerAds::BannerAds(AdFormat format, std::string unit, AdsRestrictionChain rules, IAnalytics& analytics,
                     TestAdNetwork& network)
    : _format(format),
      _unit(std::move(unit)),
      _rules(std::move(rules)),
      _events(format, analytics),
      _network(network) {}

void BannerAds::Initialize() {
    if (_unit.empty()) return;
    _events.OnRequestSent();
    TestAdNetwork::Answers& answers = _network.Of(_format);
    Listen(answers.OnLoaded, [this](const std::string&, double) { OnLoaded(); });
    Listen(answers.OnLoadFailed, [this](const std::string&) {
        _isLoaded = false;
        if (_format == AdFormat::Banner)
            Log::Message("#ads.Max - Banner load failed, waiting for MAX auto-retry (refresh active: {}).",
                         TextOf(_network.IsViewSeen(_format)));
        _events.OnLoadFailed();
        _events.OnRequestSent();
    });
    Listen(answers.OnClicked, [this](const std::string&) { _events.OnClicked(_latestPlacement); });
    _network.CreateView(_format, _unit);
    _isCreated = true;
}

AdShowResult BannerAds::Show(std::string placement, AdPlace place) {
    _asked = {placement, place};
    _latestPlacement = placement;
    if (const CanShowResult answer = _rules.CanShow(placement); !answer)
        return AdShowResult::Failure(answer.Error());
    const AdShowResult result = Display(placement, place);
    _events.OnOpportunity(result);
    _rules.ProcessAdShowResult(result);
    return result;
}

AdShowResult BannerAds::Display(const std::string& placement, AdPlace place) {
    if (!_isCreated) return AdShowResult::Failure({placement, ShowFailure::CantBeShown});
    if (!_isLoaded) return AdShowResult::Failure({placement, ShowFailure::NotLoaded});
    _network.ShowView(_format, placement, place);
    _events.OnShown(placement);
    _events.OnRequestSent();
    return AdShowResult::Success({placement});
}

void BannerAds::Hide() {
    _asked.reset();
    if (_isCreated) _network.HideView(_format);
}

// A request is repeated only once, whatever its result.
void BannerAds::OnLoaded() {
    _isLoaded = true;
    _events.OnLoaded();
    if (!_asked) return;
    Show(_asked->placement, _asked->place);
    _asked.reset();
}
