/*
 * Shows the view of one banner-like format and remembers a request that came too early. Initialize
 * subscribes to the network's answers and creates the view. Show asks the rules, displays the view
 * and reports the result, and the next load runs a remembered request through Show once more. Hide
 * drops that request.
 */
#include "ads-analytics/ads/BannerAds.h"

#include "engine/core/Log.h"

BannerAds::BannerAds(AdFormat format, std::string unit, bool hasUnits, AdsRestrictionChain rules,
                     IAnalytics& analytics, TestAdNetwork& network)
    : _format(format),
      _unit(std::move(unit)),
      _hasUnits(hasUnits),
      _rules(std::move(rules)),
      _events(format, analytics),
      _network(network) {}

void BannerAds::Initialize() {
    if (_unit.empty()) return;
    _events.OnRequestSent();
    // Subscribing comes before CreateView, so that an answer raised during that call is not
    // missed.
    ListenToNetwork();
    _network.CreateView(_format, _unit);
    _isCreated = true;
}

void BannerAds::ListenToNetwork() {
    TestAdNetwork::Answers& answers = _network.Of(_format);
    const auto listen = [this](auto& event, auto handler) {
        Listen(event, [this, handler](const std::string& unit, auto...) {
            // Answers are shared by the whole format, so those for other units are dropped here.
            if (unit == _unit) handler();
        });
    };
    listen(answers.OnLoaded, [this] { OnLoaded(); });
    listen(answers.OnLoadFailed, [this] { OnLoadFailed(); });
    listen(answers.OnExpiredReloaded, [this] {
        _events.OnExpired();
        _events.OnRequestSent();
    });
    listen(answers.OnClicked, [this] { _events.OnClicked(_latestPlacement); });
    listen(answers.OnDisplayFailed, [this] {
        _events.OnShowFailed({_latestPlacement, ShowFailure::FailedToShow});
        _events.OnRequestSent();
    });
}

CanShowResult BannerAds::CanShow(const std::string& placement) const {
    return _hasUnits ? _rules.CanShow(placement) : CanShowResult::Success();
}

AdShowResult BannerAds::Show(std::string placement, AdPlace place) {
    if (!_hasUnits) return AdShowResult::Failure({placement, ShowFailure::TypeDisabled});
    // The request is stored before the rules are asked, so one they refuse is tried again at the
    // next load.
    _asked = {placement, place};
    _latestPlacement = placement;
    if (const CanShowResult answer = CanShow(placement); !answer)
        return AdShowResult::Failure(answer.Error());
    const AdShowResult result = Display(placement, place);
    _events.OnOpportunity(result);
    _rules.ProcessAdShowResult(result);
    return result;
}

// A banner's view is shown even before its ad has loaded, a rectangle's only with the ad.
AdShowResult BannerAds::Display(const std::string& placement, AdPlace place) {
    if (!_isCreated) return AdShowResult::Failure({placement, ShowFailure::CantBeShown});
    // A banner asked for too early becomes visible here, yet the result is still NotLoaded. The
    // load then calls Show again, and that second pass reports it as shown.
    if (_isLoaded || _format == AdFormat::Banner) {
        _network.ShowView(_format, placement, place);
        _isVisible = true;
    }
    if (!_isLoaded) return AdShowResult::Failure({placement, ShowFailure::NotLoaded});
    _events.OnShown(placement);
    _events.OnRequestSent();
    return AdShowResult::Success({placement});
}

void BannerAds::Hide() {
    // Without this, the next load would bring the hidden view back.
    _asked.reset();
    _isVisible = false;
    if (_isCreated) _network.HideView(_format);
}

// A request is repeated only once, whatever its result.
void BannerAds::OnLoaded() {
    _isLoaded = true;
    _events.OnLoaded();
    if (!_asked) return;
    // Show writes the request into _asked again, so the reset has to follow it. Its parameters are
    // copies, which that write does not touch.
    Show(_asked->placement, _asked->place);
    _asked.reset();
}

void BannerAds::OnLoadFailed() {
    // Only a banner loses its loaded state here; a rectangle that has loaded once still counts as
    // loaded.
    if (_format == AdFormat::Banner) {
        _isLoaded = false;
        Log::Message("#ads.Max - Banner load failed, waiting for MAX auto-retry (refresh active: {}).",
                     TextOf(_isVisible));
    }
    _events.OnLoadFailed();
    _events.OnRequestSent();
}
