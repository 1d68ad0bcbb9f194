#pragma once

#include "liveops/session/SessionListeners.h"

class IAnalytics;
class VantricClient;

// Reports the player's experiments to analytics when a session starts.
class ExperimentAnalyticsController final : public ISessionStartListener {
public:
    ExperimentAnalyticsController(IAnalytics& analytics, VantricClient& client)
        : _analytics(analytics), _client(client) {}

    void OnSessionStarted() override;

private:
    IAnalytics& _analytics;
    VantricClient& _client;
};
