#pragma once

#include "engine/core/Task.h"
#include "framework/time/DateTime.h"

#include <string>
#include <string_view>

// Client of the remote-configuration service. Fetched values take effect when they are activated; active
// values persist between runs.
class IRemoteConfigClient {
public:
    struct Settings {
        TimeSpan fetchTimeout{};          // 0: the client's default
        TimeSpan minimumFetchInterval{};  // an earlier fetch reuses the cached values
    };

    virtual ~IRemoteConfigClient() = default;

    virtual Task<> SetSettings(Settings settings) = 0;
    // Returns whether new values were activated.
    virtual Task<bool> FetchAndActivate() = 0;
    // Fetches only if the last fetch is at least that old.
    virtual Task<> Fetch(TimeSpan cacheExpiration) = 0;
    virtual Task<bool> Activate() = 0;

    // The active value as text; empty when the key has none.
    virtual std::string GetText(std::string_view key) const = 0;
    // The Unix epoch before the first fetch.
    virtual DateTime GetLastFetchTime() const = 0;
};
