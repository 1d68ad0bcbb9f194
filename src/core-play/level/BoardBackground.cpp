#include "core-play/level/BoardBackground.h"

#include "board-views/themes/BoardViewProviders.h"
#include "core-play/level/GameController.h"
#include "engine/container/Resolver.h"

void BoardBackground::Inject(Resolver& services) {
    services.Fill(_views);
    services.Fill(_game);
}

void BoardBackground::OnStart() {
    RespawnBackground();
    Listen(_game->OnLevelLoaded, [this](int) { RespawnBackground(); });
}

void BoardBackground::RespawnBackground() {
    const Template view = _views->TryGetBackgroundPrefab();
    if (!view) return;
    if (_shown) _shown->Destroy();
    _shown = Instantiate(view, Object());
}
