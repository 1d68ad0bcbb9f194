/*
 * Switches between two states, which Put sets directly and PlayComeback animates: buttons in place
 * with the text hidden, or buttons moved down with the text shown. The tweens must end at the
 * values of Put(true), so change both together.
 */
#include "shelf/animation/UIAnimDLComeback.h"

#include <algorithm>

void UIAnimDLComeback::OnCreate() {
    _buttons = AnimatedPart(_settings.buttons);
    _text = AnimatedPart(_settings.text);
    if (!CanFade(_text)) SetEnabled(false);
}

void UIAnimDLComeback::Put(bool isTextShown) const {
    _buttons.SetOffset({0, isTextShown ? -_settings.distance : 0});
    _text.SetScale(isTextShown ? 1 : _settings.fromScale);
    _text.SetOpacity(isTextShown ? 1 : 0);
}

// Starts from the hidden state, so a repeated call brings the buttons back first. By default the
// text starts at 0.25 seconds, while the buttons are still moving until 0.35.
void UIAnimDLComeback::PlayComeback() {
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    tweens.Insert(
        0, _buttons.OffsetTo({0, -_settings.distance}, _settings.hideSeconds).SetEase(_settings.hideEase));
    tweens.Insert(_settings.revealDelay,
                  _text.ScaleTo(1, _settings.revealSeconds).SetEase(Ease::Curve(_settings.revealScale)));
    tweens.Insert(_settings.revealDelay, _text.FadeTo(1, _settings.revealSeconds));
}

void UIAnimDLComeback::Hide() {
    SetHiddenState();
    InvokeHideComplete();
}

void UIAnimDLComeback::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Put(false);
}

void UIAnimDLComeback::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Put(true);
}

// The two movements overlap, so the later end counts: by default max(0.35, 0.25 + 0.4) = 0.65.
float UIAnimDLComeback::ShowDuration() const {
    return InitialDelay() + std::max(_settings.hideSeconds, _settings.revealDelay + _settings.revealSeconds);
}
