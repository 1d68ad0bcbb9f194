#include "ui-framework/kit/Bar.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

// The smallest filling is as wide as it is high, to keep its round ends.
void Bar::SetShown(float part) {
    _shown = std::clamp(part, 0.0f, 1.0f);
    _settings.filling->Object().SetActive(_shown > 0);
    _settings.filling->SetAnchors({0, 0}, {_shown, 1});
    _settings.filling->SetSize({_settings.height * (1 - _shown), 0});
}

void Bar::SetTones(const Kit::Tones& tones) {
    _settings.deep->SetTint(tones.deep);
    _settings.base->SetTint(tones.base);
    _settings.light->SetTint(Mix(tones.base, tones.light, 0.75f));
}

Tween Bar::ShowUpTo(float part, float seconds) {
    return Tween::To([this] { return _shown; }, [this](float shown) { SetShown(shown); }, part, seconds)
        .LinkTo(*this);
}
