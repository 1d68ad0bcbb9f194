/*
 * Shows a background from the start, before any level event, and respawns it after each load.
 */
#include "core-play/level/BoardBackground.h"

#include "core-play/level/GameController.h"

void BoardBackground::Inject(Resolver& services) {
    ThemeBackground::Inject(services);
    services.Fill(_game);
}

void BoardBackground::OnStart() {
    RespawnBackground();
    Listen(_game->OnLevelLoaded, [this](int) { RespawnBackground(); });
}
