/*
 * Builds the reward rules of the saga map from the game configuration and finds the one for a
 * level. The lookup relies on the order and the filtering done while building.
 */
#include "liveops/features/LiveOpsSagaMapConfigProvider.h"

#include "SharedCode/Configs/SharedGameConfig.h"

const SagaMapRewardRule* SagaMapConfigValues::TryGetRule(int levelNumber) const {
    // Zero is divisible by every interval and would match the first rule.
    if (levelNumber <= 0) return nullptr;
    // The first match is the rarest. With rules for every 10 and every 5 levels, level 20 gets the
    // first and level 15 the second. An interval of 0 would divide by zero here, so TryGetConfig
    // drops it.
    const auto rule = std::ranges::find_if(
        rules, [&](const SagaMapRewardRule& rule) { return levelNumber % rule.everyNLevels == 0; });
    return rule == rules.end() ? nullptr : &*rule;
}

std::optional<SagaMapConfigValues> LiveOpsSagaMapConfigProvider::TryGetConfig() const {
    const auto config = _gameConfig.GetConfig();
    if (!config) return std::nullopt;

    std::vector<std::shared_ptr<const SagaMapRewardInfo>> rewards;
    for (const auto& reward : config->sagaMapRewards)
        if (reward->everyNLevels >= 1 && reward->rewardId) rewards.push_back(reward);
    std::ranges::sort(rewards, {}, [](const auto& reward) {
        // The minus sign puts long intervals first, and the id settles ties.
        return std::pair(-reward->everyNLevels, reward->id.ToString());
    });

    SagaMapConfigValues values;
    for (const auto& reward : rewards)
        values.rules.push_back({reward->everyNLevels, reward->rewardId, reward->nodeStyle.value_or("")});
    return values;
}
