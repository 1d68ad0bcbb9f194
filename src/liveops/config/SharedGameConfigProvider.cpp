/*
 * Serves the player model's configuration while there is a player model, and otherwise _config,
 * which is filled by StartAsync() or at the start of a session.
 */
#include "liveops/config/SharedGameConfigProvider.h"

#include "engine/core/Guard.h"
#include "outside/liveops/VantricClient.h"

std::shared_ptr<const SharedGameConfig> SharedGameConfigProvider::GetConfig() {
    const PlayerModel* player = _client.GetPlayerModel();
    return player ? player->gameConfig : _config;
}

Task<> SharedGameConfigProvider::StartAsync(CancellationToken token) {
    try {
        auto config = co_await _client.LoadLatestConfig().Wait(token);
        // A session may have started during the wait, and its configuration takes precedence.
        if (!_config) _config = std::move(config);
    } catch (const std::exception&) {
        LogCaught("SharedGameConfigProvider");
    }
    // Also reached after a caught failure, so that those waiting for GetLoadConfigTask() can go on
    // without a configuration.
    _loaded.Complete();
}
