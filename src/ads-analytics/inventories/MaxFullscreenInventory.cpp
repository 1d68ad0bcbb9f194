/*
 * Keeps the state that the loading strategies share and offers them the operations on it. A unit
 * goes from _loading to _prices when its ad arrives, is added to _shown on display, and leaves all
 * three through Forget, which makes it loadable again. Subclasses decide the order of loads and
 * implement EnsureFilled, which RetryLater calls after a delay. Loads go through RequestLoad,
 * which marks the unit, sends its floor and catches the loader's exceptions.
 */
#include "ads-analytics/inventories/MaxFullscreenInventory.h"

#include "ads-analytics/inventories/MaxAdUnitWaterfall.h"
#include "ads-analytics/inventories/MaxLadderInventory.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <cmath>

// Floors are per thousand impressions, prices per impression.
constexpr double MinPostbidMultiplier = 1000;

// The ladder units come without postbid units already; the steps may contain them, and they have
// to go because the postbid unit is loaded separately.
static std::vector<MaxAdUnitConfig> UnitsOf(const MaxWaterfallConfig& config) {
    if (config.Mode() != LoadMode::Sequentially) return config.ResolveLadderProbeUnits();
    auto steps = config.Steps();
    std::erase_if(steps, [](const MaxAdUnitConfig& step) { return step.isPostbid; });
    return steps;
}

// Copies what it needs, as the configuration may be gone after construction: MakeAdInventory
// passes one held by a temporary pointer.
MaxFullscreenInventory::MaxFullscreenInventory(const MaxWaterfallConfig& config, std::string floorKey,
                                               std::unique_ptr<IMaxAdUnitLoader> loader)
    : _kind(config.Mode() == LoadMode::Sequentially ? "Waterfall" : "Ladder"),
      _units(UnitsOf(config)),
      _postbidUnit(config.PostbidUnit().value_or(MaxAdUnitConfig()).idAndroid),
      _postbidMultiplier(config.postbidMultiplier),
      _postbidStep(config.postbidStep),
      _loadDelay(config.EffectiveLoadDelaySeconds()),
      _retry(config.retry),
      _floorKey(std::move(floorKey)),
      _loader(std::move(loader)) {}

bool MaxFullscreenInventory::Contains(const std::string& unit) const {
    return IsPostbid(unit) || std::ranges::find(_units, unit, &MaxAdUnitConfig::idAndroid) != _units.end();
}

std::string MaxFullscreenInventory::PickBestReadyAdUnit() const {
    std::string best;
    const auto compete = [&](const std::string& unit) {
        if (unit.empty() || !_loader->IsReady(unit)) return;
        // On equal prices the earlier unit stays, so the postbid unit, competing last, must be
        // strictly better. A ready unit without a known price counts as 0.
        if (best.empty() || PriceOf(unit) > PriceOf(best)) best = unit;
    };
    for (const MaxAdUnitConfig& unit : _units) compete(unit.idAndroid);
    compete(_postbidUnit);
    return best;
}

void MaxFullscreenInventory::OnShown(const std::string& unit) {
    _shown.insert(unit);
}

void MaxFullscreenInventory::OnExpiredReloaded(const std::string& unit, double price) {
    MarkLoaded(unit, price);
    Log::Message("#ads.Max - Unit {} expired and reloaded. Revenue: {}", unit, PriceOf(unit));
}

double MaxFullscreenInventory::PriceOf(const std::string& unit) const {
    const auto found = _prices.find(unit);
    return found == _prices.end() ? 0 : found->second;
}

void MaxFullscreenInventory::MarkLoaded(const std::string& unit, double price) {
    _loading.erase(unit);
    // NaN would make each price comparison false, so it is stored as 0. The unit still counts as
    // loaded.
    _prices[unit] = std::isnan(price) ? 0 : price;
}

void MaxFullscreenInventory::Forget(const std::string& unit) {
    _loading.erase(unit);
    _shown.erase(unit);
    _prices.erase(unit);
}

void MaxFullscreenInventory::RememberShownPrice(const std::string& unit) {
    // An ad without revenue leaves the earlier price in place, so floors can still be derived from
    // it.
    if (const double price = PriceOf(unit); price > 0) _lastPrice = price;
}

void MaxFullscreenInventory::SendFloor(const std::string& unit, double floor) {
    if (_floorKey.empty()) return;
    // The empty string replaces a floor sent earlier.
    _loader->SetExtraParameter(unit, _floorKey, floor > 0 ? fmt::format("{}", floor) : std::string());
    if (floor > 0)
        Log::Message("#ads.Max - Unit {} bid floor set to {}", unit, floor);
    else
        Log::Message("#ads.Max - Unit {} bid floor cleared (no-floor step)", unit);
}

bool MaxFullscreenInventory::RequestLoad(const std::string& unit, std::optional<double> floor) {
    // Marked before the call, so that an answer arriving during Load finds the mark and can remove
    // it. After an exception it stays until the caller uses EndLoading.
    _loading.insert(unit);
    ++_loadCount;
    try {
        if (floor) SendFloor(unit, *floor);
        _loader->Load(unit);
        return true;
    } catch (const std::exception& error) {
        Log::Error("#ads.Max - Exception during loading {} {}: {}", IsPostbid(unit) ? "postbid" : "unit",
                   unit, error.what());
        return false;
    }
}

// Takes the task by value, so that it lives in this coroutine until it has finished.
Task<> MaxFullscreenInventory::LogFailureOf(Task<> step) {
    try {
        co_await step;
    } catch (const std::exception& error) {
        Log::Error("#ads.Max - {} step failed: {}", _kind, error.what());
    }
}

UnscaledSeconds MaxFullscreenInventory::PauseBetweenLoads() const {
    // The first load after BeginCountingLoads doesn't wait; later ones do, even if the one before
    // threw.
    return UnscaledSeconds(_loadCount > 0 ? _loadDelay : 0, Token());
}

bool MaxFullscreenInventory::CanLoadPostbid() const {
    if (_postbidUnit.empty() || IsLoaded(_postbidUnit) || IsLoading(_postbidUnit)) return false;
    // A loaded ad with price 0 isn't enough, since the postbid floor is a multiple of the best
    // price.
    return std::ranges::any_of(_units,
                               [&](const MaxAdUnitConfig& unit) { return PriceOf(unit.idAndroid) > 0; });
}

bool MaxFullscreenInventory::LoadPostbid() {
    double best = 0;
    for (const auto& [unit, price] : _prices)
        if (unit != _postbidUnit) best = std::max(best, price);
    // With prices of 0.01 and 0.02 and a multiplier of 1200 the floor is 24 per thousand
    // impressions, 20% above the best ad.
    return RequestLoad(_postbidUnit, best * PostbidMultiplier());
}

void MaxFullscreenInventory::DropWorthlessPostbid() {
    if (_postbidUnit.empty() || !IsLoaded(_postbidUnit) || PriceOf(_postbidUnit) > 0) return;
    Log::Warning("#ads.Max - Dropping stale postbid {} (zero revenue) at cycle start.", _postbidUnit);
    Forget(_postbidUnit);
}

double MaxFullscreenInventory::PostbidMultiplier() const {
    // From 1200 with a step of 100, the multiplier goes 1200, 1100, 1000 and stays there: at 1000
    // the floor equals the best price.
    return std::max(MinPostbidMultiplier, _postbidMultiplier - _postbidStep * _postbidFailures);
}

bool MaxFullscreenInventory::CountPostbidFailure() {
    // Taken before counting, so the attempt at the minimum is still made. From 1200 with a step of
    // 100, the failures return true, true, false: three attempts.
    const double before = PostbidMultiplier();
    ++_postbidFailures;
    return before > MinPostbidMultiplier && _postbidStep > 0;
}

void MaxFullscreenInventory::RetryLater() {
    // One retry waits at a time; further requests neither add a wait nor lengthen the delay.
    if (std::exchange(_isRetrying, true)) return;
    ++_retries;
    Run(RetryAfterDelay());
}

Task<> MaxFullscreenInventory::RetryAfterDelay() {
    // With the default settings the delays are 2, 4, 8, 16, 32 and then 64 seconds, until
    // ForgetRetries starts them over.
    const double delay = _retry.baseDelaySeconds * std::pow(2, _retries - 1);
    co_await UnscaledSeconds(std::min(delay, _retry.maxDelaySeconds), Token());
    // Cleared first, so that EnsureFilled can schedule the next retry.
    _isRetrying = false;
    EnsureFilled();
}

std::unique_ptr<MaxFullscreenInventory> MakeAdInventory(MaxWaterfallConfigSource source, std::string floorKey,
                                                        std::unique_ptr<IMaxAdUnitLoader> loader) {
    // The mode is read once, so a later change of it doesn't replace the inventory. The source
    // must not return null here.
    switch (source()->Mode()) {
        case LoadMode::Parallel:
            return std::make_unique<MaxLadderInventory>(std::move(source), std::move(floorKey),
                                                        std::move(loader));
        case LoadMode::GeneralPool:
            return std::make_unique<MaxGeneralPoolInventory>(std::move(source), std::move(floorKey),
                                                             std::move(loader));
        case LoadMode::Sequentially:
            break;
    }
    // Unlike the other two, the waterfall gets the configuration as it is now, not the source.
    return std::make_unique<MaxAdUnitWaterfall>(*source(), std::move(floorKey), std::move(loader));
}
