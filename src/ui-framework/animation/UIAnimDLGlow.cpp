/*
 * Grows two parts from nothing and then spins one of them without end. Every show begins from the
 * hidden state, and the spin starts only after the longer growth.
 */
#include "ui-framework/animation/UIAnimDLGlow.h"

#include <algorithm>

void UIAnimDLGlow::OnCreate() {
    _glow = AnimatedPart(_settings.glow);
    _outline = AnimatedPart(_settings.outline);
    // Both parts are needed: if one can't fade, the whole component turns itself off.
    if (!CanFade(_glow) || !CanFade(_outline)) SetEnabled(false);
}

void UIAnimDLGlow::OnEnable() {
    SetHiddenState();
    UIAnimBase::OnEnable();
}

void UIAnimDLGlow::Put(float shown) const {
    for (const AnimatedPart& part : {_glow, _outline}) {
        part.SetScale(shown);
        part.SetOpacity(shown);
    }
}

void UIAnimDLGlow::Show() {
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    const auto grow = [&](const AnimatedPart& part, const Growth& growth) {
        tweens.Insert(0, part.ScaleTo(1, growth.seconds).SetEase(Ease::Curve(growth.scale)));
        tweens.Insert(0, part.FadeTo(1, growth.seconds));
    };
    grow(_glow, _settings.glowGrowth);
    grow(_outline, _settings.outlineGrowth);
    // The turn gets tweens of its own, because it loops endlessly while the show has to end. A
    // linear turn by 360 degrees ends at the angle where it began, so no jump is seen between
    // loops.
    tweens.AppendCall([this] {
        const Tween turn = _glow.TurnTo(-360, _settings.turnSeconds).SetEase(Ease::Linear);
        BeginTweens().Append(turn).SetLoops(Tween::Endless);
    });
}

void UIAnimDLGlow::Hide() {
    SetHiddenState();
    InvokeHideComplete();
}

void UIAnimDLGlow::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Put(0);
    // Put() leaves the angle alone, so an interrupted turn has to be undone here.
    _glow.SetTurn(0);
}

void UIAnimDLGlow::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Put(1);
}

float UIAnimDLGlow::ShowDuration() const {
    return InitialDelay() + std::max(_settings.glowGrowth.seconds, _settings.outlineGrowth.seconds);
}
