/*
 * Turns the remote values into the unit lists and settings that the inventories work with. The
 * mode picks the list: Steps for sequential loading, ResolveLadderProbeUnits for the other two.
 * Units without an Android id are left out of both, and missing or unusable numbers give way to
 * defaults.
 */
#include "ads-analytics/inventories/MaxAdsConfig.h"

#include "engine/core/Strings.h"

#include <algorithm>

constexpr int DefaultParallelCount = 2;
constexpr double DefaultLoadDelay = 0.5;

// Points into the given list, so the result is valid only while that list is unchanged. With
// duplicate names, the first one that has an id wins.
static const MaxAdUnitConfig* FindUnit(const std::vector<MaxAdUnitConfig>& units, const std::string& name) {
    const auto found = std::ranges::find_if(
        units, [&](const MaxAdUnitConfig& unit) { return unit.name == name && !unit.idAndroid.empty(); });
    return found == units.end() ? nullptr : &*found;
}

LoadMode MaxWaterfallConfig::Mode() const {
    const std::string name = InLowerCase(mode);
    return name == "parallel"       ? LoadMode::Parallel
           : name == "general_pool" ? LoadMode::GeneralPool
                                    : LoadMode::Sequentially;
}

bool MaxWaterfallConfig::HasAdUnits() const {
    return !(Mode() == LoadMode::Sequentially ? Steps() : ResolveLadderProbeUnits()).empty();
}

double MaxWaterfallConfig::EffectiveLoadDelaySeconds() const {
    // Missing becomes 0.5 seconds, negative becomes 0.
    return std::max(loadDelaySeconds.value_or(DefaultLoadDelay), 0.0);
}

std::vector<MaxAdUnitConfig> MaxWaterfallConfig::Steps() const {
    std::vector<MaxAdUnitConfig> steps;
    // The first list that isn't empty decides. If none of its names match, the result is empty;
    // the next list isn't tried.
    if (!waterfall.empty()) {
        for (const MaxWaterfallStepConfig& step : waterfall) {
            const MaxAdUnitConfig* const unit = FindUnit(adUnits, step.unit);
            if (!unit || step.unit.empty()) continue;
            steps.push_back(*unit);
            // Changes the copy in steps, so one unit can appear in several steps with different
            // floors.
            if (step.tierMultiplier) steps.back().tierMultiplier = step.tierMultiplier;
            if (step.bidFloor) steps.back().bidFloor = step.bidFloor;
        }
    } else if (!loadOrder.empty()) {
        for (const std::string& name : loadOrder)
            if (const MaxAdUnitConfig* const unit = FindUnit(adUnits, name)) steps.push_back(*unit);
    } else {
        std::ranges::copy_if(adUnits, std::back_inserter(steps),
                             [](const MaxAdUnitConfig& unit) { return !unit.idAndroid.empty(); });
    }
    return steps;
}

std::vector<MaxAdUnitConfig> MaxWaterfallConfig::ResolveLadderProbeUnits() const {
    const int asked = parallelCount.value_or(0);
    // Missing, zero and negative counts become 2. With 3 asked and 5 usable units, the first 3 are
    // taken.
    const std::size_t count = std::size_t(asked >= 1 ? asked : DefaultParallelCount);
    std::vector<MaxAdUnitConfig> units;
    for (const MaxAdUnitConfig& unit : adUnits)
        if (!unit.idAndroid.empty() && !unit.isPostbid && units.size() < count) units.push_back(unit);
    return units;
}

std::optional<MaxAdUnitConfig> MaxWaterfallConfig::PostbidUnit() const {
    // A plain vector, so that both branches below have the same type. In sequential mode a postbid
    // unit counts only if it is among the steps.
    const std::vector<MaxAdUnitConfig> units = adUnits;
    for (const MaxAdUnitConfig& unit : Mode() == LoadMode::Sequentially ? Steps() : units)
        if (unit.isPostbid && !unit.idAndroid.empty()) return unit;
    return std::nullopt;
}

bool MaxAdsConfig::HasAdUnits() const {
    return (interstitial && interstitial->HasAdUnits()) || (rewarded && rewarded->HasAdUnits()) ||
           !banner.adUnit.idAndroid.empty() || !mrec.adUnit.idAndroid.empty();
}
