#pragma once

#include "engine/core/Event.h"
#include "framework/Result.h"
#include "liveops/rewards/RewardInfo.h"

#include <cstdint>
#include <string>
#include <string_view>

class CurrencyService;
class IAnalytics;

// Turns rewards into balances, those in bundles included.
class RewardHandler final {
public:
    RewardHandler(CurrencyService& currencies, IAnalytics& analytics)
        : _currencies(currencies), _analytics(analytics) {}

    // What was granted, and how often. Everything is stored by then.
    Event<const Rewards&, int> OnRewardGranted;

    // Every amount counts `multiplier` times. What fails ends the grant there: rewards before it stay
    // granted, and nobody is told. The debt of that name is settled with it.
    Result<std::string> Grant(const Rewards& rewards, int multiplier = 1, std::string_view debt = {});
    // The same for what is no reward, such as something bought: nobody is told of it.
    Result<std::string> Credit(const Rewards& rewards, int multiplier = 1);

    // For what the player has won and will see arrive later: it outlives the program however that ends. Each
    // prize has a name of its own, by which it can be changed until it is paid.
    void Owe(std::string_view debt, const Rewards& rewards, int multiplier = 1);
    // All that an earlier run of the program has left unpaid. What can't be paid now stays owed.
    void PayDebts();

private:
    Result<std::string> Add(const RewardInfo& reward, std::int64_t count);
    Result<std::string> Add(const CurrencyRewardInfo& reward, std::int64_t count);
    Result<std::string> Add(const BundleRewardInfo& reward, std::int64_t count);

    CurrencyService& _currencies;
    IAnalytics& _analytics;
};

// How much of a currency they hold, what lies in bundles included.
int AmountIn(const Rewards& rewards, const CurrencyId& currency);
// "coins:50,B:1": as analytics and logs know a list of rewards.
std::string Describe(const Rewards& rewards);
