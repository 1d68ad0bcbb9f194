#include "rewards/RewardsInstaller.h"

#include "engine/container/Container.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

void InstallEconomy(ContainerBuilder& builder) {
    builder.Add<CurrencyService>();
    builder.Add<RewardHandler>();
}
