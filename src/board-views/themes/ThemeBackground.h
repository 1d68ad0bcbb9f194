#pragma once

#include "engine/container/Resolver.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"

// Shows the background of a theme.
template <class Provider>
class ThemeBackground : public Component {
public:
    // Replaces the background with that of the current theme.
    void RespawnBackground() {
        const Template view = FindView(*_views);
        if (!view) return;
        if (_shown) _shown->Destroy();
        _shown = Instantiate(view, Object());
    }

    void Inject(Resolver& services) override { services.Fill(_views); }

private:
    virtual Template FindView(Provider& views) const { return views.TryGetBackgroundPrefab(); }

    Provider* _views = nullptr;
    Ref<SceneObject> _shown;
};
