#pragma once

#include "liveops/rewards/RewardInfo.h"

#include <string>
#include <vector>

class ILevelProgressionService;
class RewardService;
class SagaMapConfigProvider;
class SagaMapProgressState;

enum class SagaMapNodeKind { Bonus, Default, Difficult, SuperDifficult, Reward, Unavailable };

struct SagaMapNode {
    int levelNumber = 0;  // a chest stands after the level with its number
    SagaMapNodeKind kind = SagaMapNodeKind::Default;
    Rewards rewards = {};    // of a chest
    std::string style = {};  // how it looks
};

// The road of levels around the player: those behind him, those to come with the chests between them, and
// some that nobody knows yet.
struct SagaMapRoad {
    std::vector<SagaMapNode> nodes;
    int current = 0;           // where the player stands
    bool isAdvancing = false;  // he has won that level, and is to move on
};

class SagaMapRoadBuilder {
public:
    SagaMapRoadBuilder(SagaMapConfigProvider& config, ILevelProgressionService& levels,
                       RewardService& rewards, SagaMapProgressState& progress)
        : _config(config), _levels(levels), _rewards(rewards), _progress(progress) {}

    // The player counts as being at his current level from now on.
    SagaMapRoad Build();
    // What the chest after a level holds now; nothing where none stands.
    Rewards RewardsAfter(int levelNumber) const;

private:
    SagaMapConfigProvider& _config;
    ILevelProgressionService& _levels;
    RewardService& _rewards;
    SagaMapProgressState& _progress;
};
