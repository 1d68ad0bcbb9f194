/*
 * Declares the typed front of the analytics, which keeps only a reference to IAnalytics, and the
 * record that carries an attempt's numbers into it.
 */
#pragma once

#include "SharedCode/Ids.h"
#include "ads-analytics/AnalyticEvents.h"

#include <cstdint>
#include <map>
#include <string>

class IAnalytics;

// The statistics of one attempt at a level.
struct LevelStatModel {
    // The defaults describe an untouched attempt; fields left alone are still sent, as 0 or an
    // empty id.
    int level = 0;
    std::string levelId;
    double time = 0;  // seconds
    int magnetsUsed = 0;
    int grapHooksUsed = 0;
    int blastersUsed = 0;
};

// Builds the parameters of the game's analytics events, so that callers only pass the facts.
class AnalyticsManager {
public:
    explicit AnalyticsManager(IAnalytics& analytics) : _analytics(analytics) {}

    void SendLevelEvent(std::string_view event, const LevelStatModel& stats);
    // The second argument picks the overload: a LevelStatModel sends six parameters, a plain level
    // number two.
    void SendLevelEvent(std::string_view event, int level, const std::string& levelId = {});
    void SendDailyRewardEvent(std::string_view event, int rewardIndex, int level);
    void SendDailyMissionEvent(std::string_view event, const std::string& missionId, int level);

    void SendCurrentBalanceEvent(const std::map<CurrencyId, std::int64_t>& balances);
    void SendCurrencySpentEvent(const std::string& purchaseId, const std::string& purchaseType,
                                int purchaseAmount, int price, const CurrencyId& currency);

    void SendCustomEvent(std::string_view event, const std::map<std::string, std::string>& parameters = {});

private:
    // Not owned, so it must outlive this object.
    IAnalytics& _analytics;
};
