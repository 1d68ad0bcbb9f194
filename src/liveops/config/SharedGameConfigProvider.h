#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/session/SessionListeners.h"

struct SharedGameConfig;
class VantricClient;

// The current game configuration: that of the session, else of the last session, else the one on the device.
// Don't cache it: it is null until the first one is loaded, and changes with the session.
class SharedGameConfigProvider final : public IConfigProvider<SharedGameConfig>,
                                       public IAsyncStartable,
                                       public ISessionStartListener,
                                       public Kept {
public:
    explicit SharedGameConfigProvider(VantricClient& client) : _client(client) {}

    std::shared_ptr<const SharedGameConfig> GetConfig() override;
    // Completes when the device's configuration has been loaded or has failed to load.
    Task<> GetLoadConfigTask() const { return _loaded; }

    Task<> StartAsync(CancellationToken token) override;
    void OnSessionStarted() override { _config = GetConfig(); }

private:
    VantricClient& _client;
    std::shared_ptr<const SharedGameConfig> _config;
    Completion<> _loaded;
};
