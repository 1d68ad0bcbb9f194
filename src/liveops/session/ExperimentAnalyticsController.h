#pragma once

#include "liveops/session/SessionListeners.h"

class IAnalytics;
class VantricClient;

// Tells analytics in which experiments the backend has put the player.
class ExperimentAnalyticsController final : public ISessionStartListener {
public:
    ExperimentAnalyticsController(IAnalytics& analytics, VantricClient& client)
        : _analytics(analytics), _client(client) {}

    void OnSessionStarted() override;

private:
    IAnalytics& _analytics;
    VantricClient& _client;
};
