/*
 * Animates single numbers in a graphic's effects: a part function picks one float, Set copies the
 * effects, changes that float and writes the copy back, and To tweens through the same path. The
 * shine launcher loops the sweep value this way.
 */
#include "ui-framework/effects/UIShaderFX.h"

#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIGraphic.h"

static float& Sweep(GraphicEffects& of) {
    return of.sweep;
}

void UIShaderFX::OnEnable() {
    if (!_picture)
        if (auto* picture = Object().Find<UIGraphic>()) _picture = *picture;
}

void UIShaderFX::Set(Part part, float value) const {
    GraphicEffects effects = _picture->GetEffects();
    part(effects) = value;
    _picture->SetEffects(effects);
}

// Set and To use the picture unchecked, so test HasPicture first. The tween's functions hold a
// pointer to this component, hence the link to it.
Tween UIShaderFX::To(Part part, float value, float seconds, Ease ease) const {
    return Tween::To(
               [this, part] {
                   GraphicEffects effects = _picture->GetEffects();
                   return part(effects);
               },
               [this, part](float now) { Set(part, now); }, value, seconds)
        .SetEase(std::move(ease))
        .LinkTo(*this);
}

void UIShaderFX::Move(Tween& running, Part part, float value, float seconds, Ease ease) const {
    running.Kill();
    if (_picture) running = To(part, value, seconds, std::move(ease));
}

void UIShineLauncher::OnEnable() {
    UIShaderFX::OnEnable();
    if (!HasPicture()) return;
    _shining = Sequence::Create()
                   .Append(To(Sweep, 1, _settings.seconds, Ease::Linear))
                   .AppendPause(_settings.pause)
                   .SetDelay(Random::Get().Float(_settings.minDelay, _settings.maxDelay))
                   .SetLoops(Tween::Endless)
                   .Unscaled()
                   .LinkTo(*this);
}

void UIShineLauncher::OnDisable() {
    _shining.Kill();
    // After the kill, since a running shine would overwrite the 0.
    if (HasPicture()) Set(Sweep, 0);
}
