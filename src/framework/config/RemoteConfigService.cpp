/*
 * Updates the remote values in the background, at startup and on request; neither entry point
 * waits for its coroutine.
 */
#include "framework/config/RemoteConfigService.h"

#include "engine/core/Log.h"
#include "framework/config/IRemoteConfigClient.h"

void RemoteConfigService::Initialize() {
    Start().Forget();
}

void RemoteConfigService::ForceFetchNewValues() {
    FetchNewValues().Forget();
}

// Without a connection, the values of the last run stay active.
Task<> RemoteConfigService::Start() {
    try {
        co_await _client.SetSettings({.fetchTimeout = 0ms, .minimumFetchInterval = 6s});
        const bool hasNewValues = co_await _client.FetchAndActivate();
        // Only after activation: RemoteConfigProvider rereads its value when this time changes,
        // and an earlier update would make it cache the old value under the new time.
        _fetchedAt = _client.GetLastFetchTime();
        Log::Message("Firebase Remote Config initialized with result {}", TextOf(hasNewValues));
    } catch (const std::exception& error) {
        Log::Error("Failed to initialize Firebase Remote Config: {}", error.what());
    }
}

Task<> RemoteConfigService::FetchNewValues() {
    // With an expiration of zero, a last fetch of whatever age is old enough to fetch again.
    co_await _client.Fetch(TimeSpan::zero());
    co_await _client.Activate();
    _fetchedAt = _client.GetLastFetchTime();
}

// Plain strings arrive without quotes, which makes them invalid JSON.
std::string RemoteConfigService::GetJson(std::string_view key) const {
    const std::string text = _client.GetText(key);
    // So blue becomes "blue", while 12 and true stay as they are. Blank text isn't quoted, or a
    // key without a value would read as an empty string.
    return Json::IsBlank(text) || Json::IsValid(text) ? text : '"' + text + '"';
}
