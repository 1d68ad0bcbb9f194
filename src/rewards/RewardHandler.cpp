/*
 * Turns lists of rewards into additions to currency balances and remembers rewards that are still
 * to be paid. Credit walks the list and the Add overloads descend into bundles, multiplying counts
 * on the way, until CurrencyService receives a single currency and amount. Grant wraps this with
 * the removal of a debt before and the report after. Debts are kept as JSON in the preferences,
 * keyed by name, and PayDebts sends them through the same Grant.
 */
#include "rewards/RewardHandler.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/json/Json.h"
#include "rewards/CurrencyService.h"

#include <limits>
#include <map>

using Done = Result<std::string>;

// Products are formed in 64 bits and compared with this limit, because CurrencyService takes an
// int.
constexpr std::int64_t MaxAmount = std::numeric_limits<int>::max();
constexpr std::string_view DebtsKey = "owed_rewards";

namespace {

struct Debt {
    std::vector<CurrencyRewardInfo> rewards;
    int multiplier = 1;
    RECORD(Debt, (rewards), (multiplier))
};
using Debts = std::map<std::string, Debt>;

// Stored text that can't be parsed counts as no debts, so a damaged entry doesn't stop the caller.
Debts StoredDebts() {
    const std::string stored = Preferences::Get().GetText(DebtsKey);
    auto debts = Json::Deserialize<Debts>(stored.empty() ? "{}" : stored);
    return debts ? std::move(debts).Value() : Debts();
}

void Store(const Debts& debts) {
    Preferences::Get().SetText(DebtsKey, debts.empty() ? "" : Json::Serialize(debts));
}

// Unpacks bundles, so that a currency that can't be paid doesn't block the others.
void AddOpened(const Rewards& rewards, std::int64_t count, std::vector<CurrencyRewardInfo>& to) {
    for (const RewardInfo& reward : rewards) {
        if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward)) {
            // The count grows with each level: two bundles of 50 coins become one entry of 100
            // coins.
            AddOpened(bundle->contents, ClampedCount(count * bundle->amount), to);
            continue;
        }
        // The amount is changed on the copy in the list, so the caller's rewards stay as they
        // were.
        to.push_back(std::get<CurrencyRewardInfo>(reward));
        to.back().amount = ClampedCount(count * to.back().amount);
    }
}

}  // namespace

static std::string Describe(const CurrencyRewardInfo& reward) {
    return fmt::format("{}:{}", reward.currencyId.ToString(), reward.amount);
}
// A bundle appears by its own id and count; its contents are not listed.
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

// Bundles are counted by recursion: 10 loose coins and two bundles of 50 give 110. A currency that
// doesn't occur gives 0.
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

Done RewardHandler::Grant(const Rewards& rewards, int multiplier, std::string_view debt) {
    // Owing an empty list removes the debt. Were this done after Credit, a program that ended in
    // between would find the debt at the next launch and pay it twice.
    if (!debt.empty()) Owe(debt, {});
    Done done = Credit(rewards, multiplier);
    if (done) Report(rewards, multiplier);
    return done;
}

void RewardHandler::Report(const Rewards& rewards, int multiplier) {
    // An empty grant succeeds but raises neither the analytics event nor OnRewardGranted.
    if (rewards.empty()) return;
    _analytics.LogEvent("reward_granted", {{"reward_items", Describe(rewards)},
                                           {"reward_multiplier", std::int64_t(multiplier)}});
    OnRewardGranted(rewards, multiplier);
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

// Loads the whole map, changes one name and stores it again, which leaves the other debts in
// place. The multiplier is kept beside the amounts and is applied when the debt is paid.
void RewardHandler::Owe(std::string_view debt, const Rewards& rewards, int multiplier) {
    Debts debts = StoredDebts();
    Debt owed{.multiplier = multiplier};
    AddOpened(rewards, 1, owed.rewards);
    if (owed.rewards.empty())
        debts.erase(std::string(debt));
    else
        debts.insert_or_assign(std::string(debt), std::move(owed));
    Store(debts);
}

// Each reward is granted as a list of its own, because Grant stops at the first failure. If a debt
// holds 50 coins and a currency that is refused, the coins are paid and only the other entry
// remains.
void RewardHandler::PayDebts() {
    Debts debts = StoredDebts();
    for (auto& [name, debt] : debts)
        std::erase_if(debt.rewards, [&](const CurrencyRewardInfo& reward) {
            // Listeners run after the credit, so the balance has already changed when one throws.
            // Keeping the debt then would pay it again at the next launch.
            bool isPaid = true;  // also if a listener throws
            Guarded("RewardHandler", [&] { isPaid = Grant({reward}, debt.multiplier).IsSuccess(); });
            return isPaid;
        });
    // Names whose rewards have all been paid are dropped before the rest is stored.
    std::erase_if(debts, [](const auto& each) { return each.second.rewards.empty(); });
    Store(debts);
}

Done RewardHandler::Add(const RewardInfo& reward, std::int64_t count) {
    return std::visit([&](const auto& each) { return Add(each, count); }, reward);
}

Done RewardHandler::Add(const CurrencyRewardInfo& reward, std::int64_t count) {
    const std::string id = reward.currencyId.ToString();
    if (reward.amount < 1)
        return Done::Failure(fmt::format("Non-positive amount {} for currency \"{}\"", reward.amount, id));
    // The 64-bit count widens the product before the comparison: 2,000,000 times 2,000 is
    // 4,000,000,000, above the int limit of 2,147,483,647, and is refused instead of wrapping
    // around.
    if (reward.amount * count > MaxAmount)
        return Done::Failure(fmt::format("Amount overflow for currency \"{}\"", id));
    return _currencies.Add(reward.currencyId, int(reward.amount * count));
}

Done RewardHandler::Add(const BundleRewardInfo& reward, std::int64_t count) {
    const std::string id = reward.bundleId.ToString();
    if (reward.amount < 1)
        return Done::Failure(fmt::format("Non-positive amount {} for bundle \"{}\"", reward.amount, id));
    if (reward.amount * count > MaxAmount)
        return Done::Failure(fmt::format("Count overflow for bundle \"{}\"", id));
    // The contents receive the combined count: three bundles at multiplier 2 pass on 6, so 50
    // coins inside become 300. Each level puts its bundle id before the error, which shows the
    // path to the failing reward.
    for (const RewardInfo& content : reward.contents)
        if (const Done done = Add(content, reward.amount * count); !done)
            return Done::Failure(fmt::format("Bundle \"{}\": {}", id, done.Error()));
    return Done::Success();
}
