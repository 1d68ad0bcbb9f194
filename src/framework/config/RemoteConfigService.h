#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"
#include "framework/json/Json.h"
#include "framework/time/DateTime.h"

#include <string>
#include <string_view>

class IRemoteConfigClient;

// Fetches and activates the remote values at start, and reads them. Others reach a value through the provider
// that RemoteConfigProviderFactory makes for its key.
class RemoteConfigService final : public IInitializable, public Kept {
public:
    explicit RemoteConfigService(IRemoteConfigClient& client) : _client(client) {}

    void Initialize() override;
    // For when something has changed what this player should get.
    void ForceFetchNewValues();

    template <class T>
    Result<ConfigOf<T>, Json::DeserializeFailure> GetConfigValue(std::string_view key) const {
        return Json::Deserialize<ConfigOf<T>>(GetJson(key));
    }
    // When the active values were fetched: it changes together with them. The Unix epoch until the first
    // values of this run are active.
    DateTime GetLastFetchTime() const { return _fetchedAt; }

private:
    Task<> Start();
    Task<> FetchNewValues();
    std::string GetJson(std::string_view key) const;

    IRemoteConfigClient& _client;
    DateTime _fetchedAt = DateTime::FromUnixSeconds(0);
};
