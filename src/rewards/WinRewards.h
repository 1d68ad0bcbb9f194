#pragma once

#include "engine/container/EntryPoints.h"
#include "framework/app/IInitializableService.h"
#include "rewards/RewardHandler.h"

#include <optional>
#include <string>
#include <vector>

class RewardService;

// Changes what the win screen is about to show and hand out.
class IEndScreenRewardModifier {
public:
    virtual ~IEndScreenRewardModifier() = default;
    virtual void Modify(Rewards& rewards) = 0;
};

// What a won level pays by the configuration, and what becomes of that.
Rewards PlainPrizeOfWin(const RewardService& rewards);
Rewards PrizeOfWin(const RewardService& rewards, const std::vector<IEndScreenRewardModifier*>& modifiers);

// Changes what a win has left for the home screen before it is paid there.
class IPendingWinRewardModifier {
public:
    virtual ~IPendingWinRewardModifier() = default;
    virtual void Modify(Rewards& rewards) = 0;
};

// Prizes of a win that the home screen pays, so that the player sees them fly. Whoever leaves before that
// gets them all the same, and whoever is made to leave finds them paid at the next start.
class PendingWinRewards final : public IInitializableService, public IDisposable {
public:
    struct Prize {
        Rewards rewards;
        int multiplier = 1;
        std::string debt;  // under which it is owed already
    };

    PendingWinRewards(RewardHandler& rewardHandler, const std::vector<IPendingWinRewardModifier*>& modifiers)
        : _rewardHandler(rewardHandler), _modifiers(modifiers) {}

    // The name under which a won level's prize is owed, from the last ball on.
    static std::string DebtOf(int wonLevel) { return "win_" + std::to_string(wonLevel); }

    void Mark(Prize prize);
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
