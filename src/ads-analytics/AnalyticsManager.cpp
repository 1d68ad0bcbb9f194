/*
 * Turns typed arguments into lists of named parameters and passes each event to IAnalytics in a
 * single LogEvent call. Nothing is stored, checked or filtered on the way, so callers answer for
 * the values and for the moment of sending. The level, daily and custom methods take the event
 * name from the caller, while the two currency methods fix it themselves.
 */
#include "ads-analytics/AnalyticsManager.h"

#include "framework/analytics/IAnalytics.h"

void AnalyticsManager::SendLevelEvent(std::string_view event, const LevelStatModel& stats) {
    _analytics.LogEvent(event, {{"level", stats.level},
                                {"level_id", stats.levelId},
                                {"time", stats.time},
                                {"magnets_used", stats.magnetsUsed},
                                {"grap_hooks_used", stats.grapHooksUsed},
                                {"blasters_used", stats.blastersUsed}});
}

void AnalyticsManager::SendLevelEvent(std::string_view event, int level, const std::string& levelId) {
    // The id is sent even when it is empty, so the event has the same two parameters either way.
    _analytics.LogEvent(event, {{"level", level}, {"level_id", levelId}});
}

void AnalyticsManager::SendDailyRewardEvent(std::string_view event, int rewardIndex, int level) {
    _analytics.LogEvent(event, {{"reward_index", rewardIndex}, {"level", level}});
}

void AnalyticsManager::SendDailyMissionEvent(std::string_view event, const std::string& missionId,
                                             int level) {
    _analytics.LogEvent(event, {{"mission_id", missionId}, {"level", level}});
}

void AnalyticsManager::SendCurrentBalanceEvent(const std::map<CurrencyId, std::int64_t>& balances) {
    std::vector<AnalyticsParameter> parameters;
    // The currency's text becomes the parameter name, so {A: 5, B: 7} gives one event with A = 5
    // and B = 7. An empty map still sends the event, without parameters.
    for (const auto& [currency, amount] : balances) parameters.push_back({currency.ToString(), amount});
    _analytics.LogEvent(AnalyticsEventNames::CurrencyBalance, parameters);
}

void AnalyticsManager::SendCurrencySpentEvent(const std::string& purchaseId, const std::string& purchaseType,
                                              int purchaseAmount, int price, const CurrencyId& currency) {
    // The price goes out with the sign it was given; "type" is what marks the transaction as
    // spending.
    _analytics.LogEvent(AnalyticsEventNames::CurrencyTransaction, {{"purchase_id", purchaseId},
                                                                   {"purchase_type", purchaseType},
                                                                   {"purchase_amount", purchaseAmount},
                                                                   {"price", price},
                                                                   {"currency", currency.ToString()},
                                                                   {"type", "spent"}});
}

void AnalyticsManager::SendCustomEvent(std::string_view event,
                                       const std::map<std::string, std::string>& parameters) {
    std::vector<AnalyticsParameter> sent;
    // Values stay text here, so a number passed as "12" is sent as a string, unlike the numbers in
    // the level events.
    for (const auto& [name, value] : parameters) sent.push_back({name, value});
    _analytics.LogEvent(event, sent);
}
