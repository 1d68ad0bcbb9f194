/*
 * Collects the reasons against a level, from general faults to play. Without a solution the later
 * checks have nothing to work on, so it returns early.
 */
#include "tools/level-check/LevelVerdict.h"

#include "tools/level-check/LevelFaults.h"

// Random dragging has to take at least this many times the fewest drags.
constexpr float MinThought = 1.5f;

LevelVerdict JudgeLevel(const LevelData& level, bool isForThinking, std::size_t maxStates) {
    LevelVerdict verdict{.faults = FindLevelFaults(level)};
    if (!verdict.faults.empty()) return verdict;
    const auto solution = Solve(level, maxStates);
    if (!solution) {
        verdict.faults.push_back("it can't be won");
        return verdict;
    }
    verdict.solution = *solution;
    verdict.dragsByChance = DragsByChance(level);
    if (const auto error = PlayBack(level, solution->drags); !error.empty()) verdict.faults.push_back(error);
    if (const auto way = FindWayToLose(level, maxStates); !way.empty()) verdict.faults.push_back(way);
    // With 4 drags in the solution, random play must take at least 6; 5 are a fault.
    if (isForThinking && verdict.dragsByChance < MinThought * solution->drags.size())
        verdict.faults.push_back("it is won by dragging anything anywhere, as only the first levels may");
    return verdict;
}
