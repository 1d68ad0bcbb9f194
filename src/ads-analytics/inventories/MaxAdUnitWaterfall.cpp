/*
 * Fills the units one at a time, in cycles. LoadNext requests the unit at _step and leaves; the
 * network's answer, OnLoaded or OnLoadFailed, moves _step on through GoOn. When the steps are used
 * up or an ad beats those left, the postbid unit gets its turn, and EndCycle closes the cycle.
 * _isRunning permits one cycle at a time; a request made meanwhile is kept in _isAskedAgain.
 */
#include "ads-analytics/inventories/MaxAdUnitWaterfall.h"

#include "engine/core/Log.h"

#include <algorithm>

void MaxAdUnitWaterfall::EnsureFilled() {
    // Must come first: a loaded postbid without revenue still counts as loaded, so CanLoadPostbid
    // would refuse to replace it.
    DropWorthlessPostbid();
    if (!NeedsFilling()) return;
    if (_isRunning) {
        _isAskedAgain = true;
        return;
    }
    _isRunning = true;
    _isAskedAgain = false;
    _step = 0;
    BeginCountingLoads();
    ForgetPostbidFailures();
    Run(LoadNext());
}

bool MaxAdUnitWaterfall::NeedsFilling() const {
    return CanLoadPostbid() || std::ranges::any_of(Units(), [&](const MaxAdUnitConfig& step) {
               return !HasOrAwaitsAd(step.idAndroid);
           });
}

double MaxAdUnitWaterfall::FloorFor(const MaxAdUnitConfig& step) const {
    if (step.isDefault) return 0;
    // A last price of 0.02 and a multiplier of 500 give a floor of 10.
    if (LastPrice() > 0 && step.tierMultiplier) return LastPrice() * *step.tierMultiplier;
    return step.bidFloor.value_or(0);
}

Task<> MaxAdUnitWaterfall::LoadNext() {
    for (; _step < Units().size(); ++_step) {
        const MaxAdUnitConfig step = Units()[_step];
        if (HasOrAwaitsAd(step.idAndroid)) continue;
        co_await PauseBetweenLoads();
        if (!_isRunning) co_return;
        const double floor = FloorFor(step);
        // False means that the loader threw: the loading mark is removed and the loop tries the
        // next step itself.
        if (RequestLoad(step.idAndroid, floor > 0 ? std::optional(floor) : std::nullopt)) co_return;
        EndLoading(step.idAndroid);
    }
    if (CanLoadPostbid())
        co_await LoadPostbidAfterPause();
    else
        EndCycle();
}

Task<> MaxAdUnitWaterfall::LoadPostbidAfterPause() {
    co_await PauseBetweenLoads();
    if (!_isRunning) co_return;
    if (CanLoadPostbid()) {
        if (LoadPostbid()) co_return;
        EndLoading(PostbidUnit());
    }
    EndCycle();
}

void MaxAdUnitWaterfall::GoOn() {
    if (!_isRunning) return;
    ++_step;
    Run(LoadNext());
}

void MaxAdUnitWaterfall::OnLoaded(const std::string& unit, double price) {
    MarkLoaded(unit, price);
    ForgetRetries();
    Log::Message("#ads.Max - Unit {} loaded. Revenue: {}", unit, PriceOf(unit));
    if (IsPostbid(unit)) {
        ForgetPostbidFailures();
        EndCycle();
    } else if (_stopsAtFirstAd) {
        EndCycle();
    } else if (BeatsStepsLeft(PriceOf(unit))) {
        Log::Message(
            "#ads.Max - Cascade stopped: {} revenue beats bid floors of remaining probe steps. Loading "
            "PostBid.",
            unit);
        Run(LoadPostbidAfterPause());
    } else {
        GoOn();
    }
}

bool MaxAdUnitWaterfall::BeatsStepsLeft(double price) const {
    if (price <= 0 || PostbidUnit().empty() || _step >= Units().size()) return false;
    const double multiplier = Units()[_step].tierMultiplier.value_or(0);
    // Scaled like the floors: a price of 0.02 at multiplier 1000 becomes 20 and beats a remaining
    // floor of 12. An equal floor isn't beaten.
    const double comparable = multiplier > 0 ? price * multiplier : price;
    return std::all_of(
        Units().begin() + std::ptrdiff_t(_step) + 1, Units().end(), [&](const MaxAdUnitConfig& step) {
            return IsLoaded(step.idAndroid) || IsLoading(step.idAndroid) || comparable > FloorFor(step);
        });
}

void MaxAdUnitWaterfall::OnLoadFailed(const std::string& unit) {
    Log::Warning("#ads.Max - Unit {} load failed. Moving to next...", unit);
    EndLoading(unit);
    if (IsPostbid(unit)) {
        if (CountPostbidFailure())
            Run(LoadPostbidAfterPause());
        else
            EndCycle();
        return;
    }
    GoOn();
    const auto isDefault = [&](const MaxAdUnitConfig& step) {
        return step.isDefault && step.idAndroid == unit;
    };
    // A failed default unit schedules a retry even while the cycle goes on; if it is still running
    // then, EnsureFilled just notes the request.
    if (std::ranges::any_of(Units(), isDefault)) RetryLater();
}

void MaxAdUnitWaterfall::EndCycle() {
    // Cleared before EnsureFilled, which would otherwise note the request again instead of
    // starting a cycle.
    _isRunning = false;
    if (std::exchange(_isAskedAgain, false))
        EnsureFilled();
    else if (!HasReadyAd() && NeedsFilling())
        RetryLater();
}

void MaxAdUnitWaterfall::OnAdClosed(const std::string& unit) {
    // Before Forget erases the price. An ad that failed to display skips this and leaves the last
    // price as it was.
    RememberShownPrice(unit);
    OnDisplayFailed(unit);
}

void MaxAdUnitWaterfall::OnDisplayFailed(const std::string& unit) {
    Forget(unit);
    EnsureFilled();
}
