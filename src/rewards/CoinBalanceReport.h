/*
 * Sends one analytics event with the coin balance from Initialize, which reads the balance once
 * and doesn't follow later changes.
 */
#pragma once

#include "ads-analytics/AnalyticsManager.h"
#include "framework/app/IInitializableService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

// Reports the player's coins to analytics when the game starts.
class CoinBalanceReport final : public IInitializableService {
public:
    CoinBalanceReport(AnalyticsManager& analytics, CurrencyService& currencies)
        : _analytics(analytics), _currencies(currencies) {}

    void Initialize() override {
        // GetBalance turns a failed read into 0, so that case is reported as an empty balance.
        _analytics.SendCurrentBalanceEvent(
            {{CurrencyId("coin"), _currencies.GetBalance(CurrencyIds::Coins)}});
    }

private:
    AnalyticsManager& _analytics;
    CurrencyService& _currencies;
};
