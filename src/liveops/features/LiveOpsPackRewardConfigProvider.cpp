/*
 * Resolves the price ids of the reward pack into slots with a reward and a free flag, in the
 * configured order. The result is all or nothing: callers get every slot or an error.
 */
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"

#include "SharedCode/Configs/SharedGameConfig.h"

Result<PackRewardConfigValues, PackRewardConfigError> LiveOpsPackRewardConfigProvider::GetConfig() const {
    using Config = Result<PackRewardConfigValues, PackRewardConfigError>;
    const auto config = _gameConfig.GetConfig();
    if (!config) return Config::Failure(PackRewardConfigError::ConfigIsNotAvailable);
    const PackRewardConfig& pack = config->packRewardConfig;
    if (!pack.packs || pack.packs->empty()) return Config::Failure(PackRewardConfigError::ConfigIsEmpty);

    PackRewardConfigValues values{.packs = {}, .cooldown = pack.cooldown};
    for (const PriceId& id : *pack.packs) {
        const auto price = config->pricesConfig.Find(id);
        // Skipping an unknown price would shift the slots after it, so it fails the whole pack.
        if (!price) return Config::Failure(PackRewardConfigError::PriceNotFound);
        // A missing price counts as free, just like an explicit FreePrice.
        const bool isFree = !price->price || dynamic_cast<const FreePrice*>(price->price.get());
        values.packs.push_back({price->rewardId, isFree});
    }
    return Config::Success(std::move(values));
}
