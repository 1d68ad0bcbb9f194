#pragma once

#include "liveops/rewards/RewardInfo.h"

#include <string>
#include <vector>

class ILevelProgressionService;
class RewardService;
class LiveOpsSagaMapConfigProvider;
class SagaMapProgressState;
struct SagaMapRewardRule;

enum class SagaMapNodeKind { Bonus, Default, Difficult, SuperDifficult, Reward, Unavailable };

struct SagaMapNode {
    int levelNumber = 0;  // for a chest, the level before it
    SagaMapNodeKind kind = SagaMapNodeKind::Default;
    Rewards rewards = {};    // contents of a chest
    std::string style = {};  // of a chest
};

// The levels around the player: completed ones, upcoming ones with their chests, and placeholders for unknown
// ones.
struct SagaMapRoad {
    std::vector<SagaMapNode> nodes;
    int current = 0;           // index of the player's node
    bool isAdvancing = false;  // the level at `current` is won, and the player is to move on
};

class SagaMapRoadBuilder {
public:
    SagaMapRoadBuilder(LiveOpsSagaMapConfigProvider& config, ILevelProgressionService& levels,
                       RewardService& rewards, SagaMapProgressState& progress)
        : _config(config), _levels(levels), _rewards(rewards), _progress(progress) {}

    // Also remembers the current level, so the next call can detect a win.
    SagaMapRoad Build();
    // Current contents of the chest after a level; empty without a chest.
    Rewards RewardsAfter(int levelNumber) const;

private:
    Rewards RewardsOf(const SagaMapRewardRule& rule) const;

    LiveOpsSagaMapConfigProvider& _config;
    ILevelProgressionService& _levels;
    RewardService& _rewards;
    SagaMapProgressState& _progress;
};
