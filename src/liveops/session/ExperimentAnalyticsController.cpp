/*
 * Passes the player's experiment ids and variants to analytics at session start, as one list.
 */
#include "liveops/session/ExperimentAnalyticsController.h"

#include "framework/analytics/IAnalytics.h"
#include "outside/liveops/VantricClient.h"

void ExperimentAnalyticsController::OnSessionStarted() {
    std::vector<ExperimentInfo> experiments;
    for (const ExperimentMembership& membership : _client.GetExperiments())
        experiments.push_back({membership.experimentId.ToString(), membership.variantId.value_or("")});
    // Called even when the list is empty.
    _analytics.SetActiveExperiments(experiments);
}
