#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/ThemeBackground.h"

// The home screen's background in the current theme.
class HomeScreenBackgroundSpawner final : public ThemeBackground<HomeScreenBackgroundProvider> {
public:
    // Spawned during injection, so that its art is preloaded with the view.
    void Inject(Resolver& services) override {
        ThemeBackground::Inject(services);
        RespawnBackground();
    }
};
