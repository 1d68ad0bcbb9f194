/*
 * Turns the configured ad units into the lists that the load modes work with. An unknown mode name
 * counts as sequential, and units without an Android id are skipped throughout. Sequential loading
 * uses Steps, the other two modes use ParallelUnits, and the postbid unit comes from the same
 * steps or from all units.
 */
#include "ads-analytics/inventories/MediationConfig.h"

#include "engine/core/Strings.h"

#include <algorithm>

constexpr int DefaultParallelCount = 2;
constexpr double DefaultLoadDelay = 0.5;

// The result points into the given list, so it is valid only while that list is unchanged.
static const AdUnitConfig* FindUnit(const std::vector<AdUnitConfig>& units, const std::string& name) {
    const auto found = std::ranges::find_if(
        units, [&](const AdUnitConfig& unit) { return unit.name == name && !unit.idAndroid.empty(); });
    return found == units.end() ? nullptr : &*found;
}

LoadMode AdLoadConfig::Mode() const {
    const std::string name = InLowerCase(mode);
    return name == "parallel"       ? LoadMode::Parallel
           : name == "general_pool" ? LoadMode::GeneralPool
                                    : LoadMode::Sequentially;
}

bool AdLoadConfig::HasAdUnits() const {
    return !(Mode() == LoadMode::Sequentially ? Steps() : ParallelUnits()).empty();
}

double AdLoadConfig::LoadDelay() const {
    return std::max(loadDelaySeconds.value_or(DefaultLoadDelay), 0.0);
}

std::vector<AdUnitConfig> AdLoadConfig::Steps() const {
    std::vector<AdUnitConfig> steps;
    // The first list that isn't empty decides. A waterfall whose units are all unknown gives no
    // steps, and loadOrder isn't tried.
    if (!waterfall.empty()) {
        for (const AdStepConfig& step : waterfall) {
            const AdUnitConfig* const unit = FindUnit(adUnits, step.unit);
            if (!unit || step.unit.empty()) continue;
            // This is a copy, so one unit can appear in several steps with different floors.
            steps.push_back(*unit);
            if (step.tierMultiplier) steps.back().tierMultiplier = step.tierMultiplier;
            if (step.bidFloor) steps.back().bidFloor = step.bidFloor;
        }
    } else if (!loadOrder.empty()) {
        for (const std::string& name : loadOrder)
            if (const AdUnitConfig* const unit = FindUnit(adUnits, name)) steps.push_back(*unit);
    } else {
        std::ranges::copy_if(adUnits, std::back_inserter(steps),
                             [](const AdUnitConfig& unit) { return !unit.idAndroid.empty(); });
    }
    return steps;
}

std::vector<AdUnitConfig> AdLoadConfig::ParallelUnits() const {
    // A missing count, or one below 1, becomes 2. The result is shorter when there are fewer
    // suitable units.
    const int asked = parallelCount.value_or(0);
    const std::size_t count = std::size_t(asked >= 1 ? asked : DefaultParallelCount);
    std::vector<AdUnitConfig> units;
    for (const AdUnitConfig& unit : adUnits)
        if (!unit.idAndroid.empty() && !unit.isPostbid && units.size() < count) units.push_back(unit);
    return units;
}

std::optional<AdUnitConfig> AdLoadConfig::PostbidUnit() const {
    // ParallelUnits leaves out postbid units, so the parallel modes search the whole list here.
    const std::vector<AdUnitConfig> units = adUnits;
    for (const AdUnitConfig& unit : Mode() == LoadMode::Sequentially ? Steps() : units)
        if (unit.isPostbid && !unit.idAndroid.empty()) return unit;
    return std::nullopt;
}

bool MediationConfig::HasAdUnits() const {
    return (interstitial && interstitial->HasAdUnits()) || (rewarded && rewarded->HasAdUnits()) ||
           !banner.adUnit.idAndroid.empty() || !mrec.adUnit.idAndroid.empty();
}
