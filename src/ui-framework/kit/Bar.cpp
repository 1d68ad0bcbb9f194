#include "ui-framework/kit/Bar.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

// The least filling is a dot as wide as it is high, or it would lose its round ends.
void Bar::SetShown(float part) {
    _shown = std::clamp(part, 0.0f, 1.0f);
    _settings.filling->Object().SetActive(_shown > 0);
    _settings.filling->SetAnchors({0, 0}, {_shown, 1});
    _settings.filling->SetSize({_settings.height * (1 - _shown), 0});
}

Tween Bar::ShowUpTo(float part, float seconds) {
    return Tween::To([this] { return _shown; }, [this](float shown) { SetShown(shown); }, part, seconds)
        .LinkTo(*this);
}
