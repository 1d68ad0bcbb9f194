#pragma once

#include "engine/scene/Ref.h"
#include "rewards/RewardHandler.h"
#include "rewards/counters/IRewardCounter.h"

#include <string>
#include <vector>

// The payment of a claim. It takes place exactly once, regardless of the animation.
class RewardClaimSettlement {
public:
    RewardClaimSettlement(Rewards rewards, int multiplier, std::string debt, RewardHandler& rewardHandler)
        : _rewards(std::move(rewards)),
          _multiplier(multiplier),
          _debt(std::move(debt)),
          _rewardHandler(rewardHandler) {}

    // Pays everything `bonus` times, but at least once, and lets counters hold back what will fly to them.
    // Returns false if the grant has failed; later calls change nothing.
    bool Settle(int bonus);
    bool IsSettled() const { return _isSettled; }
    // Ends the claim: pays if that is still due, and lets the counters show everything.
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
