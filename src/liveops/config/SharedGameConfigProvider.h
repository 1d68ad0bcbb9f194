#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/session/SessionListeners.h"

struct SharedGameConfig;
class VantricClient;

// The game configuration as it counts at this moment: the session's, else that of the last session, else the
// newest one on the device. None before the first of them is there, so look it up at every use.
class SharedGameConfigProvider final : public IConfigProvider<SharedGameConfig>,
                                       public IAsyncStartable,
                                       public ISessionStartListener,
                                       public Kept {
public:
    explicit SharedGameConfigProvider(VantricClient& client) : _client(client) {}

    std::shared_ptr<const SharedGameConfig> GetConfig() override;
    // Over when the device's configuration has been read, or could not be.
    Task<> GetLoadConfigTask() const { return _loaded; }

    Task<> StartAsync(CancellationToken token) override;
    void OnSessionStarted() override { _config = GetConfig(); }

private:
    VantricClient& _client;
    std::shared_ptr<const SharedGameConfig> _config;
    Completion<> _loaded;
};
