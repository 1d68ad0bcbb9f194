#pragma once

#include "engine/container/EntryPoints.h"
#include "framework/app/IInitializableService.h"
#include "rewards/RewardHandler.h"

#include <optional>
#include <string>
#include <vector>

class RewardService;

// Modifies the rewards that the win screen shows and pays.
class IEndScreenRewardModifier {
public:
    virtual ~IEndScreenRewardModifier() = default;
    virtual void Modify(Rewards& rewards) = 0;
};

// The configured prize of a won level, without and with modifiers.
Rewards PlainPrizeOfWin(const RewardService& rewards);
Rewards PrizeOfWin(const RewardService& rewards, const std::vector<IEndScreenRewardModifier*>& modifiers);

// Modifies the rewards of a win that the home screen pays.
class IPendingWinRewardModifier {
public:
    virtual ~IPendingWinRewardModifier() = default;
    virtual void Modify(Rewards& rewards) = 0;
};

// Keeps the prize of a win until the home screen pays it with an animation. If the player leaves before that,
// it is paid at once; if the program is killed, at the next launch.
class PendingWinRewards final : public IInitializableService, public IDisposable {
public:
    struct Prize {
        Rewards rewards;
        int multiplier = 1;
        std::string debt;  // the name under which it is already owed
    };

    PendingWinRewards(RewardHandler& rewardHandler, const std::vector<IPendingWinRewardModifier*>& modifiers)
        : _rewardHandler(rewardHandler), _modifiers(modifiers) {}

    // The name of the debt for a won level's prize, which exists from the last ball on.
    static std::string DebtOf(int wonLevel) { return "win_" + std::to_string(wonLevel); }

    void Mark(Prize prize);
    std::optional<Prize> TryConsume();
    // Pays at once, without animation.
    void Pay();
    void Initialize() override { _rewardHandler.PayDebts(); }
    void Dispose() override { Pay(); }

private:
    RewardHandler& _rewardHandler;
    const std::vector<IPendingWinRewardModifier*>& _modifiers;
    std::optional<Prize> _prize;
};
