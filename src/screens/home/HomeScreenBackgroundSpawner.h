#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/ThemeBackground.h"

// The garden behind the home screen, in the theme that is chosen for it.
class HomeScreenBackgroundSpawner final : public ThemeBackground<HomeScreenBackgroundProvider> {
public:
    // So early that the view's art can be got ready with it.
    void Inject(Resolver& services) override {
        ThemeBackground::Inject(services);
        RespawnBackground();
    }
};
