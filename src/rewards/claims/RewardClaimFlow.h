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
    // Offers to double the contents of chests for watching an ad, before they are paid.
    bool offersDouble = false;
    std::string placement = {};  // of that ad
    std::string debt = {};       // the name of the debt that is paid with this
    // Where the first reward without a chest appears on the screen, in pixels; the others follow to its
    // right. By default they are centred.
    std::optional<glm::vec2> from = std::nullopt;
    // The animation waits for the end of this task, even if it fails.
    Task<> showAfter{};
};

// Pays rewards with an animation: bundles come in chests, everything else flies to its counter. The rewards
// are paid exactly once, even if the view, the scene or the program ends early.
class RewardClaimFlow final : public IDisposable, public Kept {
public:
    RewardClaimFlow(RewardHandler& rewardHandler, RewardFlights& flights, Navigation& navigation)
        : _rewardHandler(rewardHandler), _flights(flights), _navigation(navigation) {}

    // Completes when everything has arrived.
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

// The rewards, followed by the bundles inside their bundles: each is opened on its own.
Rewards WithNestedBundles(Rewards rewards);
