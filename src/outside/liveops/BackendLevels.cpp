/*
 * Flattens the banks of the progression into one list and answers requests with a window around
 * the player's level. PlaceOf extends the list beyond its end by repeating the part from _loopFrom
 * on, if there is one.
 */
#include "outside/liveops/BackendLevels.h"

#include "SharedCode/Configs/ServerGameConfig.h"

namespace {

constexpr std::int64_t LevelsInWindow = 40;
constexpr std::int64_t LevelsBefore = 5;  // for the saga map, which also shows earlier levels
// Windows start at multiples of this. Otherwise clients would store a new one after each level.
constexpr std::int64_t WindowStep = 20;

}  // namespace

BackendLevels::BackendLevels(const SharedGameConfig& config, const ServerGameConfig& server) {
    int loopFromLevel = 0;
    for (const auto& progression : config.levelProgression) {
        // Overwritten by each progression, so the last one decides where the loop starts.
        loopFromLevel = progression->loopFromLevel;
        for (const LevelsBankId& bank : progression->banks.value_or(std::vector<LevelsBankId>()))
            for (const LevelId& level : server.levelsBanks.At(bank).levels.value_or(std::vector<LevelId>()))
                _levels.push_back(server.levels.Find(level));
    }
    // Configured levels count from 1: level 3 becomes index 2. Zero gives the list's size, which
    // PlaceOf takes as no loop.
    _loopFrom = loopFromLevel > 0 ? static_cast<std::size_t>(loopFromLevel) - 1 : _levels.size();
}

LevelProgressionLevelsResponse BackendLevels::Answer(const LevelProgressionLevelsRequest& request) const {
    const std::int64_t current =
        request.levelProgressionState ? request.levelProgressionState->CurrentLevelIndex() : 0;
    if (!PlaceOf(current))
        return LevelProgressionLevelsResponse::Failed({LevelProgressionLevelsFailure::NoMoreLevels});

    // Level index 47 gives 42 / 20 * 20 = 40, so the window covers 40 to 79. Index 24 still gives
    // 0, and 25 moves on to 20.
    const std::int64_t from = std::max<std::int64_t>(current - LevelsBefore, 0) / WindowStep * WindowStep;
    LevelInfos window;
    for (std::int64_t index = from; index < from + LevelsInWindow; ++index) {
        const auto place = PlaceOf(index);
        // Without a loop, the last window can be shorter.
        if (!place) break;
        window.push_back(_levels[*place]);
    }
    return LevelProgressionLevelsResponse::Success(
        {.levelFromIndex = static_cast<int>(from), .levels = std::move(window)});
}

std::optional<std::size_t> BackendLevels::PlaceOf(std::int64_t index) const {
    const auto place = static_cast<std::size_t>(index);
    if (place < _levels.size()) return place;
    // Also keeps the divisor below from being zero.
    if (_loopFrom >= _levels.size()) return std::nullopt;
    // With 10 levels and a loop from index 2, index 13 maps to 2 + 3 % 8 = 5, and 18 to 2 again.
    return _loopFrom + (place - _levels.size()) % (_levels.size() - _loopFrom);
}
