/*
 * Looks up a reward id in the configuration and converts its polymorphic rewards to plain values.
 * InfoOf and InfosOf call each other, so a bundle inside a bundle is expanded too. A failed lookup
 * throws out of the whole conversion; GetRewardsOrNone catches that, logs it and returns an empty
 * list.
 */
#include "liveops/rewards/RewardService.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"

static Rewards InfosOf(const std::optional<PlayerRewards>& rewards, const SharedGameConfig& config);

static RewardInfo InfoOf(const PlayerReward* reward, const SharedGameConfig& config) {
    if (const auto* currency = dynamic_cast<const RewardCurrency*>(reward)) {
        const CurrencyConfigInfo& info = config.currencies.At(currency->id);
        return CurrencyRewardInfo{currency->id, info.assetId.value_or(""), currency->count};
    }
    if (const auto* bundle = dynamic_cast<const RewardBundle*>(reward)) {
        const BundleConfigInfo& info = config.bundleConfig.At(bundle->bundle);
        // The contents aren't multiplied by the count: 3 bundles of 10 coins give amount 3 and
        // contents of 10 coins.
        return BundleRewardInfo{info.id, info.assetId.value_or(""), bundle->count,
                                InfosOf(info.rewards, config)};
    }
    // A null reward also ends here, because dynamic_cast passes null on as null.
    throw std::invalid_argument("Unknown reward type: " + (reward ? ClassName(*reward) : "none"));
}

static Rewards InfosOf(const std::optional<PlayerRewards>& rewards, const SharedGameConfig& config) {
    Rewards infos;
    if (rewards)
        for (const auto& reward : *rewards) infos.push_back(InfoOf(reward.get(), config));
    return infos;
}

Rewards RewardService::GetRewards(const RewardId& id) const {
    const auto config = _gameConfig.GetConfig();
    // Not an exception, so GetRewardsOrNone logs nothing in this case.
    if (!config) return {};
    return InfosOf(config->rewardsConfig.At(id).rewards, *config);
}

Rewards RewardService::GetRewardsOrNone(const RewardId& id,
                                        fmt::format_string<const std::string&, const char*> error) const {
    try {
        return GetRewards(id);
    } catch (const std::exception& reason) {
        Log::Error(error, id.ToString(), reason.what());
        return {};
    }
}
