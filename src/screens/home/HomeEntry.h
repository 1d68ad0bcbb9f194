#pragma once

#include "engine/container/EntryPoints.h"
#include "events/season/SeasonPass.h"
#include "framework/app/IInitializableService.h"
#include "rewards/RewardHandler.h"
#include "rewards/chests/LevelChestProgressService.h"

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

// Changes what the win screen is about to show and hand out.
class IEndScreenRewardModifier {
public:
    virtual ~IEndScreenRewardModifier() = default;
    virtual void Modify(std::vector<RewardInfo>& rewards) = 0;
};

// Changes what a win has left for the home screen before it is paid there.
class IPendingWinRewardModifier {
public:
    virtual ~IPendingWinRewardModifier() = default;
    virtual void Modify(std::vector<RewardInfo>& rewards) = 0;
};

// Prizes of a win that the home screen pays, so that the player sees them fly. Whoever leaves before that
// gets them all the same, and whoever is made to leave finds them paid at the next start.
class PendingWinRewards final : public IInitializableService, public IDisposable {
public:
    static constexpr std::string_view Debt = "win";  // from the last ball on

    struct Prize {
        std::vector<RewardInfo> rewards;
        int multiplier = 1;
    };

    PendingWinRewards(RewardHandler& rewardHandler, const std::vector<IPendingWinRewardModifier*>& modifiers)
        : _rewardHandler(rewardHandler), _modifiers(modifiers) {}

    void Mark(std::vector<RewardInfo> rewards, int multiplier);
    std::optional<Prize> TryConsume();
    // At once, with nothing to see.
    void Pay();
    void Initialize() override { _rewardHandler.PayDebts(); }
    void Dispose() override { Pay(); }

private:
    RewardHandler& _rewardHandler;
    const std::vector<IPendingWinRewardModifier*>& _modifiers;
    std::optional<Prize> _prize;
};

// What the last won level has brought beside its prize.
struct LevelResults {
    SeasonMilestone seasonMilestone;
    LevelChestScreenModel chest;
};

// How the home screen looks when it opens next.
class HomeScreenEntryState {
public:
    LevelResults results;

    void SuppressNextFadeIn() { _fadesIn = false; }
    void MarkLevelCompleted() { _isLevelCompleted = true; }
    bool ConsumeFadeIn() { return std::exchange(_fadesIn, true); }
    bool ConsumeLevelCompleted() { return std::exchange(_isLevelCompleted, false); }

private:
    bool _fadesIn = true, _isLevelCompleted = false;
};
