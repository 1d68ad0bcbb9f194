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

// Fetches and activates the remote values at startup. Game code reads them through
// RemoteConfigProviderFactory.
class RemoteConfigService final : public IInitializable, public Kept {
public:
    explicit RemoteConfigService(IRemoteConfigClient& client) : _client(client) {}

    void Initialize() override;
    // For changes that affect the player's remote values, such as new attribution data.
    void ForceFetchNewValues();

    template <class T>
    Result<ConfigOf<T>, Json::DeserializeFailure> GetConfigValue(std::string_view key) const {
        return Json::Deserialize<ConfigOf<T>>(GetJson(key));
    }
    // Fetch time of the active values; it changes only together with them. The Unix epoch until values have
    // been activated in this run.
    DateTime GetLastFetchTime() const { return _fetchedAt; }

private:
    Task<> Start();
    Task<> FetchNewValues();
    std::string GetJson(std::string_view key) const;

    IRemoteConfigClient& _client;
    DateTime _fetchedAt = DateTime::FromUnixSeconds(0);
};
