#pragma once

#include "engine/scene/Ref.h"
#include "rewards/RewardHandler.h"
#include "rewards/counters/IRewardCounter.h"

#include <string>
#include <vector>

// What a claim owes the player. It is paid exactly once, whatever happens to what he sees of it.
class RewardClaimSettlement {
public:
    RewardClaimSettlement(Rewards rewards, int multiplier, std::string debt, RewardHandler& rewardHandler)
        : _rewards(std::move(rewards)),
          _multiplier(multiplier),
          _debt(std::move(debt)),
          _rewardHandler(rewardHandler) {}

    // Pays, `bonus` times; below 2 once. Counters hold back what will fly to them. False when nothing could
    // be granted. Later calls change nothing.
    bool Settle(int bonus);
    bool IsSettled() const { return _isSettled; }
    // The end of the claim: pays if nobody has, and lets the counters show all.
    void Complete();

    int Multiplier() const { return _multiplier * _bonus; }

private:
    void HoldCounters();

    Rewards _rewards;
    int _multiplier;
    std::string _debt;
    RewardHandler& _rewardHandler;
    std::vector<Ref<IRewardCounter>> _heldCounters;
    bool _isSettled = false, _isGranted = false;
    int _bonus = 1;
};
