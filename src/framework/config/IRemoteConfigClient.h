#pragma once

#include "engine/core/Task.h"
#include "framework/time/DateTime.h"

#include <string>
#include <string_view>

// The remote-configuration service as it meets the device: it fetches values, and from their activation on
// they are the ones that count. The active values outlive the run.
class IRemoteConfigClient {
public:
    struct Settings {
        TimeSpan minimumFetchInterval{};  // sooner than that, a fetch keeps what it has
    };

    virtual ~IRemoteConfigClient() = default;

    virtual Task<> SetSettings(Settings settings) = 0;
    // Tells whether new values were activated.
    virtual Task<bool> FetchAndActivate() = 0;
    // Fetches when the last fetch is at least that old.
    virtual Task<> Fetch(TimeSpan cacheExpiration) = 0;
    virtual Task<bool> Activate() = 0;

    // The active value as text; empty when the key has none.
    virtual std::string GetText(std::string_view key) const = 0;
    // The Unix epoch before the first fetch.
    virtual DateTime GetLastFetchTime() const = 0;
};
