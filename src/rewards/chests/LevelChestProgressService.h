#pragma once

#include "engine/core/Event.h"
#include "liveops/rewards/RewardInfo.h"

#include <vector>

class RewardHandler;
class RewardService;

struct LevelChestProperties {
    bool isEnabled = true;
    int minimumLevelsCompleted = 0;
    int requiredAmountToOpen = 10;
    std::vector<RewardId> rewardIds{RewardId("level_chest_1"), RewardId("level_chest_2"),
                                    RewardId("level_chest_3")};
};

// The effect of a win on the chest, for the screen that shows it.
struct LevelChestScreenModel {
    bool showUi = false;  // the win counted
    int required = 0;
    int progressBefore = 0, progressAfterOneWin = 0, progressFinal = 0;
    bool openedThisWin = false;
    std::vector<RewardId> grantedRewardIds;
    Rewards grantedRewards;
};

// A chest that opens after a number of won levels and pays one of its rewards at random.
class LevelChestProgressService {
public:
    LevelChestProgressService(LevelChestProperties properties, RewardHandler& rewardHandler,
                              RewardService& rewards)
        : _properties(std::move(properties)), _rewardHandler(rewardHandler), _rewards(rewards) {}

    // `levelsCompleted` includes the level that was won just now.
    LevelChestScreenModel ProcessWin(int levelsCompleted);
    Event<> OnProgress;  // a win has counted
    Event<> OnShown;     // the player sees it open
    // Grants the rewards a second time, after the player has watched an ad.
    void GrantExtraRewards(const std::vector<RewardId>& ids);

    const LevelChestProperties& Properties() const { return _properties; }
    // The number of wins since the chest last opened.
    int CurrentChestLevels() const;
    void SetCurrentChestLevels(int levels);

private:
    RewardId RollRewardId() const;
    bool Grant(const RewardId& id, LevelChestScreenModel& model);

    LevelChestProperties _properties;
    RewardHandler& _rewardHandler;
    RewardService& _rewards;
};
