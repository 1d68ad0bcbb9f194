/*
 * Plays a group of glows on one timeline, each with its own start. OnCreate() collects them once,
 * including copies it makes of the primary; Show() then inserts the tweens of each glow, and
 * PutAway() makes it transparent and inactive at its end. The tweens keep references into _glows,
 * so the list must not change after OnCreate().
 */
#include "ui-framework/animation/UIAnimGlowBurst.h"

#include "engine/scene/SceneObject.h"

void UIAnimGlowBurst::OnCreate() {
    const auto add = [this](const Ref<SceneObject>& target, float start, bool fadesOut = true) {
        if (const AnimatedPart part(target); part && CanFade(part)) _glows.push_back({part, start, fadesOut});
    };
    const Ref<SceneObject>& primary = _settings.primary;
    add(primary, _settings.primaryDelay);
    // The copies are made from the primary, so without a usable one nothing else is added.
    if (_glows.empty()) return;
    add(_settings.secondary, _settings.secondaryDelay, false);
    for (int i = 0; i < _settings.burstCount; ++i) {
        SceneObject& copy = primary->CopyLook(*primary->Parent());
        copy.SetName(fmt::format("{}_Burst_{}", primary->Name(), i));
        copy.SetActive(false);
        // Copies count from the start of the show: with a burstDelay of 0.1 they start at 0.1, 0.2
        // and 0.3 seconds.
        add(copy, _settings.burstDelay * float(i + 1));
    }
}

void UIAnimGlowBurst::SetScale(const Glow& glow, float time) const {
    glow.part.SetScale({_settings.scaleX.At(time), _settings.scaleY.At(time)});
}

void UIAnimGlowBurst::PutAway(const Glow& glow) const {
    glow.part.SetOpacity(0);
    // The component's own object has to stay active until all glows have ended.
    if (glow.part && glow.part.object != &Object()) glow.part.object->SetActive(false);
}

void UIAnimGlowBurst::PutAllAway() const {
    for (const Glow& glow : _glows) PutAway(glow);
}

void UIAnimGlowBurst::Insert(const Sequence& tweens, const Glow& glow) const {
    if (!glow.part) return;
    glow.part.SetOpacity(0);
    glow.part.object->SetActive(true);
    // Gives the glow its first size now, as its tween may start much later.
    SetScale(glow, 0);
    const float fadeIn = glow.fadesOut ? _settings.fadeIn : _settings.secondaryFadeIn;
    // The scale curves stretch over this whole time. By default a glow takes 0.15 + 0.35 + 0.2 =
    // 0.7 seconds, but the flash only its fade-in of 0.15.
    const float seconds = fadeIn + (glow.fadesOut ? _settings.wait + _settings.fadeOut : 0);
    tweens.Insert(glow.start, Progress(seconds, [this, &glow](float time) { SetScale(glow, time); }));
    tweens.Insert(glow.start, glow.part.FadeTo(1, fadeIn));
    if (glow.fadesOut)
        tweens.Insert(glow.start + fadeIn + _settings.wait, glow.part.FadeTo(0, _settings.fadeOut));
    // For the flash this moment is the end of its fade-in, so it vanishes at once when it is fully
    // visible.
    if (_settings.disableOnComplete)
        tweens.InsertCall(glow.start + seconds, [this, &glow] { PutAway(glow); });
}

void UIAnimGlowBurst::Show() {
    if (_glows.empty()) return;
    const Sequence tweens = BeginShow();
    for (const Glow& glow : _glows) Insert(tweens, glow);
}

void UIAnimGlowBurst::Hide() {
    SetHiddenState();
    InvokeHideComplete();
}

void UIAnimGlowBurst::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    PutAllAway();
}

void UIAnimGlowBurst::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const Glow& glow : _glows) {
        if (!glow.part) continue;
        glow.part.object->SetActive(true);
        glow.part.SetOpacity(1);
        SetScale(glow, 1);
    }
}

float UIAnimGlowBurst::ShowDuration() const {
    return InitialDelay() + _settings.primaryDelay + _settings.fadeIn + _settings.wait + _settings.fadeOut;
}

void UIAnimGlowBurst::OnDisable() {
    UIAnimBase::OnDisable();
    PutAllAway();
}

void UIAnimGlowBurst::OnDestroy() {
    // Only the copies were created here. The primary and the flash come from the settings and
    // stay.
    for (const Glow& glow : _glows)
        if (glow.part && glow.part.object != _settings.primary && glow.part.object != _settings.secondary)
            glow.part.object->Destroy();
}
