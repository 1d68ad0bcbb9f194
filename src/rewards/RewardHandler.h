#pragma once

#include "engine/core/Event.h"
#include "framework/Result.h"
#include "liveops/rewards/RewardInfo.h"

#include <cstdint>
#include <string>
#include <string_view>

class CurrencyService;
class IAnalytics;

// Credits rewards to the player's balances, including those in bundles.
class RewardHandler final {
public:
    RewardHandler(CurrencyService& currencies, IAnalytics& analytics)
        : _currencies(currencies), _analytics(analytics) {}

    // The granted rewards and their multiplier. Everything is stored by then.
    Event<const Rewards&, int> OnRewardGranted;

    // Credits every amount `multiplier` times and clears the debt of that name. A failure ends the grant:
    // earlier rewards stay credited, and nothing is reported.
    Result<std::string> Grant(const Rewards& rewards, int multiplier = 1, std::string_view debt = {});
    // The same without analytics and event, for what is no reward, such as a purchase.
    Result<std::string> Credit(const Rewards& rewards, int multiplier = 1);

    // Analytics and event for rewards that were credited before.
    void Report(const Rewards& rewards, int multiplier);

    // Stores rewards that are paid later, so that they aren't lost if the program ends before that. Calls
    // with the same name replace each other; empty rewards remove the debt.
    void Owe(std::string_view debt, const Rewards& rewards, int multiplier = 1);
    // Pays the debts that earlier runs of the program have left. What can't be paid now stays owed.
    void PayDebts();

private:
    Result<std::string> Add(const RewardInfo& reward, std::int64_t count);
    Result<std::string> Add(const CurrencyRewardInfo& reward, std::int64_t count);
    Result<std::string> Add(const BundleRewardInfo& reward, std::int64_t count);

    CurrencyService& _currencies;
    IAnalytics& _analytics;
};

// The amount of a currency in the rewards, including bundles.
int AmountIn(const Rewards& rewards, const CurrencyId& currency);
// "coins:50,B:1": the format of rewards in analytics and logs.
std::string Describe(const Rewards& rewards);
