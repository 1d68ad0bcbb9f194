/*
 * Remembers the graphic's tint on creation and then sets or tweens it between that and the
 * configured colour.
 */
#include "shelf/animation/UITweenColor.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"

void UITweenColor::OnCreate() {
    if (_settings.target) {
        _ownColor = _settings.target->Tint();
        return;
    }
    Log::Error("[UITweenColor] Missing Graphic reference.");
    SetEnabled(false);
}

void UITweenColor::Put(bool isShown) const {
    if (_settings.target) _settings.target->SetTint(isShown ? _settings.color : _ownColor);
}

Tween UITweenColor::Move(bool isShown) const {
    // Without a target the caller still gets a tween, though an empty one.
    if (!_settings.target) return {};
    return TintTo(*_settings.target, isShown ? _settings.color : _ownColor, _settings.seconds)
        .SetEase(_settings.ease);
}
