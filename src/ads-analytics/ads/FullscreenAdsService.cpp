/*
 * Runs a fullscreen ad from the request to its end as a chain of coroutines. Show calls TryToShow,
 * which asks the rules and the inventory, and Present then hands the best unit to the network and
 * waits. The network's closing or failing answer reaches End, which completes that wait, and the
 * result travels back up to be reported. At most one ad is up at a time, and _showing is set
 * exactly while it is.
 */
#include "ads-analytics/ads/FullscreenAdsService.h"

#include "engine/core/Guard.h"

constexpr double SecondsWithoutUnits = 1.5;

FullscreenAdsService::FullscreenAdsService(AdFormat format, bool isOn, AdsRestrictionChain rules,
                                           IAnalytics& analytics, TestAdNetwork& network,
                                           std::unique_ptr<MaxFullscreenInventory> inventory,
                                           std::unique_ptr<IConfigProvider<bool>> alwaysRewards)
    : _format(format),
      _isOn(isOn),
      _rules(std::move(rules)),
      _events(format, analytics),
      _network(network),
      _inventory(std::move(inventory)),
      _alwaysRewards(std::move(alwaysRewards)) {
    // Without an inventory nothing is subscribed, which is why the handlers below use _inventory
    // unchecked.
    if (_inventory) ListenToNetwork();
}

void FullscreenAdsService::Initialize() {
    // A format that is on must have an inventory, as it is used here without a check.
    if (!_isOn) return;
    _events.OnRequestSent();
    _inventory->EnsureFilled();
}

void FullscreenAdsService::Dispose() {
    StopListening();
    if (_inventory) _inventory->Dispose();
}

// The inventory is updated before analytics and listeners are notified.
void FullscreenAdsService::ListenToNetwork() {
    TestAdNetwork::Answers& answers = _network.Of(_format);
    const auto listen = [this](auto& event, auto handler) {
        Listen(event, [this, handler](const std::string& unit, auto... price) {
            if (!_inventory->Contains(unit)) return;
            handler(unit, price...);
            // Raised after each answer for a known unit, even a click, so readiness need not have
            // changed.
            OnReadyChanged();
        });
    };
    listen(answers.OnLoaded, [this](const std::string& unit, double price) {
        _inventory->OnLoaded(unit, price);
        _events.OnLoaded();
    });
    listen(answers.OnLoadFailed, [this](const std::string& unit) {
        _inventory->OnLoadFailed(unit);
        _events.OnLoadFailed();
        _events.OnRequestSent();
    });
    listen(answers.OnExpiredReloaded, [this](const std::string& unit, double price) {
        _inventory->OnExpiredReloaded(unit, price);
        _events.OnExpired();
        _events.OnRequestSent();
    });
    listen(answers.OnClicked, [this](const std::string&) { _events.OnClicked(_latestPlacement); });
    // Only noted here, as the show ends with OnHidden. A reward that arrives after the ad was
    // hidden no longer counts for it.
    listen(answers.OnRewarded, [this](const std::string&) { _isRewardEarned = true; });
    listen(answers.OnHidden, [this](const std::string& unit) {
        _inventory->OnAdClosed(unit);
        End(_format == AdFormat::Interstitial || _isRewardEarned ? AdShowOutcome::Completed
                                                                 : AdShowOutcome::Dismissed);
    });
    listen(answers.OnDisplayFailed, [this](const std::string& unit) {
        _inventory->OnDisplayFailed(unit);
        End(AdShowOutcome::Failed);
    });
}

CanShowResult FullscreenAdsService::CanShow(const std::string& placement) {
    if (!_inventory) return CanShowResult::Success();
    // The rules come first, so a refused request does not start a load.
    if (auto answer = _rules.CanShow(placement); !answer) return answer;
    if (_inventory->HasReadyAd()) return CanShowResult::Success();
    _inventory->EnsureFilled();
    return CanShowResult::Failure({placement, ShowFailure::NotLoaded});
}

bool FullscreenAdsService::IsReady(const std::string& placement) const {
    return !_inventory || (_inventory->HasReadyAd() && _rules.CanShow(placement));
}

// The placement is a copy because it is used after the waits, when a caller's string could be
// gone.
Task<AdShowResult> FullscreenAdsService::Show(std::string placement) {
    if (!_inventory) {
        co_await UnscaledSeconds(SecondsWithoutUnits);
        co_return AdShowResult::Failure({placement, ShowFailure::TypeDisabled});
    }
    const AdShowResult result = co_await TryToShow(placement);
    // Refusals are reported too, so analytics and the rules learn of each attempt, not only of ads
    // that appeared.
    Report(result);
    if (result)
        _events.OnShown(placement);
    else
        _events.OnShowFailed(result.Error());
    _events.OnRequestSent();
    OnReadyChanged();
    co_return result;
}

void FullscreenAdsService::LogMissedOpportunity(const ShowFailure& reason) {
    if (_inventory) Report(AdShowResult::Failure(reason));
}

void FullscreenAdsService::Report(const AdShowResult& result) {
    _events.OnOpportunity(result);
    _rules.ProcessAdShowResult(result);
}

Task<AdShowResult> FullscreenAdsService::TryToShow(std::string placement) {
    // Checked before _latestPlacement is set. Otherwise a rejected second call would change the
    // placement under which clicks on the open ad are reported.
    if (_showing) co_return AdShowResult::Failure({placement, ShowFailure::FailedToShow});
    _latestPlacement = placement;
    // Success also means that the inventory has a ready ad, which Present needs in order to pick a
    // unit.
    if (const CanShowResult answer = CanShow(placement); !answer)
        co_return AdShowResult::Failure(answer.Error());
    const AdShowOutcome outcome = co_await Present(placement);
    if (Counts(outcome)) co_return AdShowResult::Success({placement});
    co_return AdShowResult::Failure({placement, outcome == AdShowOutcome::Dismissed
                                                    ? ShowFailure::RewardAborted
                                                    : ShowFailure::FailedToShow});
}

Task<AdShowOutcome> FullscreenAdsService::Present(std::string placement) {
    const std::string unit = _inventory->PickBestReadyAdUnit();
    _isRewardEarned = false;
    _showing.emplace();
    // Waits on a copy, because End empties _showing before completing it. Both are set up before
    // the network is called, so an answer given during that call still finds them.
    const Completion<AdShowOutcome> ending = *_showing;
    const bool isAsked = Guarded("FullscreenAdsService", [&] {
        _network.Show(_format, unit, placement);
        _inventory->OnShown(unit);
    });
    // If the call failed, no closing answer may ever come. The wait would then stay open, and with
    // _showing still set each later Show would fail.
    if (!isAsked) End(AdShowOutcome::Failed);
    co_return co_await ending;
}

bool FullscreenAdsService::Counts(AdShowOutcome outcome) const {
    // With this setting on, a rewarded ad counts however it ended, even if it was dismissed or
    // failed to display. The setting is read for rewarded ads only.
    if (_format == AdFormat::Rewarded && _alwaysRewards->GetConfig()) return true;
    return outcome == AdShowOutcome::Completed;
}

void FullscreenAdsService::End(AdShowOutcome outcome) {
    // Emptied before completing, so code that resumes at once can already start the next ad. A
    // second ending for the same ad finds nothing and is ignored.
    if (const auto showing = std::exchange(_showing, std::nullopt)) showing->Complete(outcome);
}
