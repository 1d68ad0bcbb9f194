#pragma once

#include "liveops/rewards/RewardInfo.h"
#include "rewards/claims/RewardClaimSettlement.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <memory>
#include <string>

// One chest of a claim.
struct ClaimChest {
    std::shared_ptr<RewardClaimSettlement> claim;
    BundleRewardInfo bundle;
    bool offersDouble = false;
    std::string placement;
    CancellationToken token;  // closes the chest when cancelled
};

inline constexpr const char* ClaimChestViewId = "claim_chest";
ViewEntry ClaimChestPopup();
