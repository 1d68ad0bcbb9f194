/*
 * Builds the list of nodes for the map: previous levels, upcoming levels and a tail of unavailable
 * ones, with a reward node after each level that has a rule. Build also remembers the current
 * level, so a second call at the same level no longer advances. RewardsAfter looks up the same
 * rule again for a single level.
 */
#include "events/saga/SagaMapRoad.h"

#include "events/saga/SagaMapProgressState.h"
#include "liveops/features/LiveOpsSagaMapConfigProvider.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"

#include <map>

constexpr int UnavailableTail = 10;

// A missing level still gets a node, shown as a default one.
static SagaMapNodeKind KindOfLevel(const LevelInfo* level) {
    const int difficulty = level ? level->difficulty : 0;
    return difficulty < 0    ? SagaMapNodeKind::Bonus
           : difficulty == 0 ? SagaMapNodeKind::Default
           : difficulty == 1 ? SagaMapNodeKind::Difficult
                             : SagaMapNodeKind::SuperDifficult;
}

Rewards SagaMapRoadBuilder::RewardsOf(const SagaMapRewardRule& rule) const {
    return _rewards.GetRewardsOrNone(
        rule.rewardId,
        "[SagaMap] Reward id '{}' is not in the rewards config; reward nodes will "
        "draw without one. {}");
}

SagaMapRoad SagaMapRoadBuilder::Build() {
    SagaMapRoad road;
    const int current = _levels.GetCurrentLevelNumber();
    const auto upcoming = _levels.GetUpcomingLevels();
    const auto before = _levels.GetPreviousLevels();
    const LevelInfos previous = before ? before.Value() : LevelInfos();
    // Without upcoming levels, no chests are shown.
    const auto config = upcoming ? _config.TryGetConfig() : std::nullopt;

    // A rule that matches several levels has its reward looked up once per build.
    std::map<const SagaMapRewardRule*, Rewards> chests;
    const auto add = [&](int number, const LevelInfo* level) {
        road.nodes.push_back({number, KindOfLevel(level)});
        const SagaMapRewardRule* rule = config ? config->TryGetRule(number) : nullptr;
        if (!rule) return;
        const auto [chest, isNew] = chests.try_emplace(rule);
        if (isNew) chest->second = RewardsOf(*rule);
        // A chest carries the number of the level before it, by which its reward can be found
        // again.
        road.nodes.push_back({number, SagaMapNodeKind::Reward, chest->second, rule->nodeStyle});
    };
    // At level 12 with 5 previous levels, numbering starts at 7 and reaches 12 just as the
    // upcoming levels begin.
    int number = current - int(previous.size());
    int last = 0;
    for (const auto& level : previous) {
        // Taken before add, so it points to the level and not to a chest behind it.
        last = int(road.nodes.size());
        add(number++, level.get());
    }
    road.isAdvancing = upcoming && !previous.empty() && _progress.HasPrevious(current);
    // Otherwise this is the index of the node added next. The tail guarantees that there is one,
    // even without upcoming levels.
    road.current = road.isAdvancing ? last : int(road.nodes.size());
    if (upcoming)
        for (const auto& level : upcoming.Value()) add(number++, level.get());
    for (int i = 0; i < UnavailableTail; ++i) road.nodes.push_back({number++, SagaMapNodeKind::Unavailable});
    // Must follow HasPrevious, which compares with the level of the previous build.
    _progress.Remember(current);
    return road;
}

Rewards SagaMapRoadBuilder::RewardsAfter(int levelNumber) const {
    const auto config = _config.TryGetConfig();
    const SagaMapRewardRule* rule = config ? config->TryGetRule(levelNumber) : nullptr;
    return rule ? RewardsOf(*rule) : Rewards();
}
