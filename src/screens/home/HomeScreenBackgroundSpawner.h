#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "engine/container/Resolver.h"
#include "engine/scene/Ref.h"

// The garden behind the home screen, in the theme that is chosen for it.
class HomeScreenBackgroundSpawner final : public Component {
public:
    void RespawnBackground() {
        const Template view = _views->TryGetBackgroundPrefab();
        if (!view) return;
        if (_shown) _shown->Destroy();
        _shown = Instantiate(view, Object());
    }

    // So early that the view's art can be got ready with it.
    void Inject(Resolver& services) override {
        services.Fill(_views);
        RespawnBackground();
    }

private:
    HomeScreenBackgroundProvider* _views = nullptr;
    Ref<SceneObject> _shown;
};
