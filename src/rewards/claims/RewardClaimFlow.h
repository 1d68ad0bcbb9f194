#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "rewards/RewardHandler.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Navigation;
class RewardClaimSettlement;
class RewardFlights;

struct RewardClaimParams {
    int multiplier = 1;
    // An ad that doubles what is in a chest, before it is paid.
    bool offersDouble = false;
    std::string placement = "reward_claim_2x";
    std::string debt = {};  // that is settled with it
    // Where rewards without a chest spring up, in pixels: the first one, the others to its right. Unset: in
    // the middle of the screen.
    std::optional<glm::vec2> from = std::nullopt;
    // The player sees nothing of it until this is over, whatever its end.
    Task<> showAfter{};
};

// Pays rewards so that the player sees them arrive: a bundle comes in a chest, everything else springs up and
// flies into its counter. Past the first line the rewards are paid exactly once, also when the view goes, the
// scene ends or the program is closed.
class RewardClaimFlow final : public IDisposable, public Kept {
public:
    RewardClaimFlow(RewardHandler& rewardHandler, RewardFlights& flights, Navigation& navigation)
        : _rewardHandler(rewardHandler), _flights(flights), _navigation(navigation) {}

    // Over when everything has arrived.
    Task<> ClaimAsync(Rewards rewards, RewardClaimParams params = {}, CancellationToken token = {});

    void Dispose() override;

private:
    Task<> Present(std::shared_ptr<RewardClaimSettlement> claim, Rewards rewards, RewardClaimParams params,
                   CancellationToken token);

    RewardHandler& _rewardHandler;
    RewardFlights& _flights;
    Navigation& _navigation;
    std::vector<std::shared_ptr<RewardClaimSettlement>> _open;
};
