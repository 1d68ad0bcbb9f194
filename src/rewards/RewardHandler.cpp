#include "rewards/RewardHandler.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Log.h"
#include "framework/analytics/IAnalytics.h"
#include "rewards/CurrencyService.h"

#include <limits>

using Done = Result<std::string>;

constexpr std::int64_t MostAmount = std::numeric_limits<int>::max();

static std::string Describe(const CurrencyRewardInfo& reward) {
    return fmt::format("{}:{}", reward.currencyId.ToString(), reward.amount);
}
static std::string Describe(const BundleRewardInfo& reward) {
    return fmt::format("{}:{}", reward.bundleId.ToString(), reward.amount);
}

std::string Describe(const Rewards& rewards) {
    std::string text;
    for (const RewardInfo& reward : rewards) {
        if (!text.empty()) text += ',';
        text += std::visit([](const auto& each) { return Describe(each); }, reward);
    }
    return text;
}

int AmountIn(const Rewards& rewards, const CurrencyId& currency) {
    std::int64_t amount = 0;
    for (const RewardInfo& reward : rewards) {
        if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward))
            amount += ClampedCount(std::int64_t(bundle->amount) * AmountIn(bundle->contents, currency));
        else if (const auto& held = std::get<CurrencyRewardInfo>(reward); held.currencyId == currency)
            amount += held.amount;
    }
    return ClampedCount(amount);
}

Done RewardHandler::Grant(const Rewards& rewards, int multiplier) {
    Done done = Credit(rewards, multiplier);
    if (!done || rewards.empty()) return done;
    _analytics.LogEvent("reward_granted", {{"reward_items", Describe(rewards)},
                                           {"reward_multiplier", std::int64_t(multiplier)}});
    OnRewardGranted(rewards, multiplier);
    return done;
}

Done RewardHandler::Credit(const Rewards& rewards, int multiplier) {
    if (multiplier < 1) {
        std::string reason = fmt::format("Non-positive multiplier {} for {}", multiplier, Describe(rewards));
        Log::Error("[RewardHandler] {}", reason);
        return Done::Failure(std::move(reason));
    }
    for (const RewardInfo& reward : rewards)
        if (Done done = Add(reward, multiplier); !done) return done;
    return Done::Success();
}

Done RewardHandler::Add(const RewardInfo& reward, std::int64_t count) {
    return std::visit([&](const auto& each) { return Add(each, count); }, reward);
}

Done RewardHandler::Add(const CurrencyRewardInfo& reward, std::int64_t count) {
    const std::string id = reward.currencyId.ToString();
    if (reward.amount < 1)
        return Done::Failure(fmt::format("Non-positive amount {} for currency \"{}\"", reward.amount, id));
    if (reward.amount * count > MostAmount)
        return Done::Failure(fmt::format("Amount overflow for currency \"{}\"", id));
    return _currencies.Add(reward.currencyId, int(reward.amount * count));
}

Done RewardHandler::Add(const BundleRewardInfo& reward, std::int64_t count) {
    const std::string id = reward.bundleId.ToString();
    if (reward.amount < 1)
        return Done::Failure(fmt::format("Non-positive amount {} for bundle \"{}\"", reward.amount, id));
    if (reward.amount * count > MostAmount)
        return Done::Failure(fmt::format("Count overflow for bundle \"{}\"", id));
    for (const RewardInfo& content : reward.contents)
        if (const Done done = Add(content, reward.amount * count); !done)
            return Done::Failure(fmt::format("Bundle \"{}\": {}", id, done.Error()));
    return Done::Success();
}
