#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/ThemeBackground.h"

// The home screen's background in the current theme.
class HomeScreenBackgroundSpawner final : public ThemeBackground<HomeScreenBackgroundProvider> {
public:
    struct Settings {
        bool hasMap = false;
    };
    explicit HomeScreenBackgroundSpawner(Settings settings) : _settings(settings) {}

    // Spawned during injection, so that its art is preloaded with the view.
    void Inject(Resolver& services) override {
        ThemeBackground::Inject(services);
        RespawnBackground();
    }

private:
    Template FindView(HomeScreenBackgroundProvider& views) const override {
        return _settings.hasMap ? views.TryGetMapPrefab() : views.TryGetBackgroundPrefab();
    }

    Settings _settings;
};
