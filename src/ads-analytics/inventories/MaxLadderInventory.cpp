/*
 * Keeps several ad units filled by letting each step through a list of price floors and then ask
 * without one. EnsureFilled and the ad events start Load for units that need it; the result
 * returns through OnLoaded or OnLoadFailed, which marks the unit loaded or moves it one step on.
 * Settle acts once nothing is loading or waiting: it tries the postbid unit, starts idle units, or
 * resets exhausted ones and retries later. The coroutines share the map of climbs, whose keys
 * decide which units belong to the ladder.
 */
#include "ads-analytics/inventories/MaxLadderInventory.h"

#include "engine/core/Log.h"

#include <algorithm>

MaxLadderInventory::MaxLadderInventory(MaxWaterfallConfigSource source, std::string floorKey,
                                       std::unique_ptr<IMaxAdUnitLoader> loader)
    : MaxFullscreenInventory(*source(), std::move(floorKey), std::move(loader)), _source(std::move(source)) {
    for (const MaxAdUnitConfig& unit : Units()) _climbs[unit.idAndroid] = {};
}

// Floors that aren't positive are left out, so a step is an index into this result and not into
// the configuration. With a last price of 2, tier floors of 1.5, 0 and 0.5 give 3 and 1.
std::vector<double> MaxLadderInventory::Floors() const {
    const auto config = _source();
    const bool isPriceKnown = LastPrice() > 0;
    std::vector<double> floors;
    for (const double floor : isPriceKnown ? config->tierFloors : config->bidFloors)
        if (floor > 0) floors.push_back(isPriceKnown ? floor * LastPrice() : floor);
    return floors;
}

void MaxLadderInventory::EnsureFilled() {
    DropWorthlessPostbid();
    StartIdleUnits();
    Settle();
}

void MaxLadderInventory::StartIdleUnits() {
    std::vector<std::string> free;
    for (const MaxAdUnitConfig& unit : Units())
        if (NeedsLoad(unit.idAndroid) && !_climbs[unit.idAndroid].isExhausted) free.push_back(unit.idAndroid);
    // Load can call Settle and thus come back here, so each unit is checked again right before its
    // start.
    for (const std::string& unit : free)
        if (NeedsLoad(unit)) Run(Load(unit));
}

Task<> MaxLadderInventory::Load(std::string unit) {
    if (!NeedsLoad(unit) || _climbs[unit].isExhausted) {
        Settle();
        co_return;
    }
    const std::optional<int> claim = ClaimStep(unit);
    // With 3 floors, steps 0 to 2 use a floor, step 3 asks without one, and step 4 means that the
    // unit is exhausted.
    if (!claim || *claim > int(Floors().size())) {
        _climbs[unit].isExhausted = true;
        Settle();
        co_return;
    }
    Climb& climb = _climbs[unit];
    // NeedsLoad is false while this is set, so no second Load starts for the unit during the
    // pause.
    climb.isWaiting = true;
    co_await PauseBetweenLoads();
    climb.isWaiting = false;
    if (!CanLoad(unit)) {
        OnClaimAbandoned(unit, *claim);
        co_return;
    }
    // Price and configuration may have changed during the pause, so the floors and the step are
    // read anew instead of using the claim.
    const std::vector<double> floors = Floors();
    if (climb.step > int(floors.size()))
        climb.isExhausted = true;  // the configuration now has fewer floors
    else if (!RequestLoad(unit, climb.step < int(floors.size()) ? floors[std::size_t(climb.step)] : 0))
        co_await FailNextFrame(unit);
}

void MaxLadderInventory::Settle() {
    const bool isUnderWay = std::ranges::any_of(
        _climbs, [&](const auto& climb) { return climb.second.isWaiting || IsLoading(climb.first); });
    if (_isPostbidWaiting || isUnderWay || IsLoading(PostbidUnit())) return;
    if (CanLoadPostbidNow()) {
        Run(LoadPostbidAfterPause());
        return;
    }
    bool isAnyIdle = false, isAnyExhausted = false;
    for (const auto& [unit, climb] : _climbs)
        if (NeedsLoad(unit)) (climb.isExhausted ? isAnyExhausted : isAnyIdle) = true;
    if (isAnyIdle) return StartIdleUnits();
    if (!isAnyExhausted) return;
    for (auto& [unit, climb] : _climbs)
        if (NeedsLoad(unit)) climb = {};
    OnLadderExhausted();
    RetryLater();
}

void MaxLadderInventory::OnLoaded(const std::string& unit, double price) {
    if (!EndLoading(unit)) return;
    MarkLoaded(unit, price);
    Log::Message("#ads.Max - Unit {} loaded. Revenue: {}", unit, PriceOf(unit));
    if (IsPostbid(unit)) {
        ForgetPostbidFailures();
    } else {
        _climbs[unit] = {};
        if (PriceOf(unit) > 0 && CanLoadPostbidNow()) {
            Run(LoadPostbidAfterPause());
            return;
        }
        StartIdleUnits();
    }
    Settle();
}

void MaxLadderInventory::OnLoadFailed(const std::string& unit) {
    if (!EndLoading(unit)) return;
    Log::Warning("#ads.Max - Unit {} load failed. Moving to next...", unit);
    if (IsPostbid(unit)) {
        if (CountPostbidFailure())
            Run(LoadPostbidAfterPause());
        else
            Settle();
        return;
    }
    Climb& climb = _climbs[unit];
    // The failed request belonged to the old price; counting it would move the unit to step 1 and
    // skip the first new floor.
    if (climb.beginsAnew)
        climb = {};
    else if (++climb.step > int(Floors().size()))
        climb.isExhausted = true;
    Run(Load(unit));
}

Task<> MaxLadderInventory::LoadPostbidAfterPause() {
    _isPostbidWaiting = true;
    co_await PauseBetweenLoads();
    _isPostbidWaiting = false;
    if (!CanLoadPostbid())
        Settle();
    else if (!LoadPostbid())
        co_await FailNextFrame(PostbidUnit());
}

Task<> MaxLadderInventory::FailNextFrame(std::string unit) {
    co_await NextFrame(Token());
    OnLoadFailed(unit);
}

void MaxLadderInventory::Release(const std::string& unit) {
    Forget(unit);
    // A lookup with operator[] would add a climb for a unit outside the ladder and so make it a
    // part of it. isWaiting is kept, because a Load in its pause still relies on it.
    if (const auto climb = _climbs.find(unit); climb != _climbs.end()) {
        climb->second.step = 0;
        climb->second.isExhausted = false;
    }
    OnUnitReleased(unit);
}

void MaxLadderInventory::OnAdClosed(const std::string& unit) {
    RememberShownPrice(unit);
    Release(unit);
    RestartForNewPrice();
    Run(Load(unit));
    StartIdleUnits();
    Settle();
}

// The floors depend on the price, so units without an ad start again at the top.
void MaxLadderInventory::RestartForNewPrice() {
    if (LastPrice() <= 0) return;
    for (auto& [unit, climb] : _climbs) {
        if (IsLoaded(unit) || IsShown(unit)) continue;
        climb.step = 0;
        climb.isExhausted = false;
        climb.beginsAnew = IsLoading(unit);
    }
}

void MaxLadderInventory::OnDisplayFailed(const std::string& unit) {
    Release(unit);
    Run(Load(unit));
    StartIdleUnits();
    Settle();
}

std::optional<int> MaxGeneralPoolInventory::ClaimStep(const std::string& unit) {
    const bool isPriceKnown =
        LastPrice() > 0 ||
        std::ranges::any_of(Units(), [&](const MaxAdUnitConfig& other) { return IsLoaded(other.idAndroid); });
    if (isPriceKnown) return MaxLadderInventory::ClaimStep(unit);
    const int floors = int(Floors().size());
    // Once the shared floors are used up, each unit gets one attempt without a floor. With 2
    // floors, the first two claims take 0 and 1, later ones take 2, and a unit's second claim of
    // that kind finds nothing.
    if (_next >= floors && !_triedWithoutFloor.insert(unit).second) return std::nullopt;
    const int step = _next < floors ? _next++ : floors;
    SetStep(unit, step);
    return step;
}

void MaxGeneralPoolInventory::OnClaimAbandoned(const std::string& unit, int step) {
    // The floor goes back only if it was the last one handed out. For step 1, _next falls from 2
    // to 1, but it stays at 3, since floor 2 is already taken.
    if (step < int(Floors().size()) && _next == step + 1) _next = step;
    _triedWithoutFloor.erase(unit);
}

void MaxGeneralPoolInventory::OnLadderExhausted() {
    _next = 0;
    _triedWithoutFloor.clear();
}
