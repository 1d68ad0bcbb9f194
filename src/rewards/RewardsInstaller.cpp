#include "rewards/RewardsInstaller.h"

#include "engine/container/Container.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/RewardFlights.h"

void RegisterEconomy(ContainerBuilder& builder) {
    builder.Add<CurrencyService>();
    builder.Add<RewardHandler>();
}

void RegisterRewards(ContainerBuilder& builder, SceneObject& scene) {
    builder.AddExisting(AddRewardFlights(scene));
    builder.Add<RewardClaimFlow>();
    // Opens after levels 11, 21 and 31, so never together with the road's chests after every fifth level.
    builder.Add<LevelChestProgressService>(LevelChestProperties{.minimumLevelsCompleted = 2});
}
