/*
 * Combines up to three effects on the object captured in OnCreate, each inserted into one sequence
 * with its own delay. Show first applies the hidden state, then animates the effects that are on
 * and sets the others to their final values at once. Moves go through Put, which samples the
 * curves; Follow turns a move into a tween.
 */
#include "shelf/animation/UIAnimFadeScalePosY.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

void UIAnimFadeScalePosY::OnCreate() {
    _part = AnimatedPart(Object());
    // Without a separate `faded` object, both parts stand for the same one.
    _faded = _settings.faded ? AnimatedPart(_settings.faded) : _part;
}

void UIAnimFadeScalePosY::Put(const Move& move, float time) const {
    if (!_part.rect) return;
    _part.rect->SetPosition({move.x.Keys().empty() ? _part.position.x : move.x.At(time),
                             move.y.Keys().empty() ? _part.position.y : move.y.At(time)});
}

// The tween keeps a reference to `move`, so pass a member of `_settings`, not a local copy. A move
// without curves gives an empty tween.
Tween UIAnimFadeScalePosY::Follow(const Move& move) const {
    return move.IsOn() ? Progress(move.seconds, [this, &move](float time) { Put(move, time); }) : Tween();
}

void UIAnimFadeScalePosY::Show() {
    SetHiddenState();
    UIAnimBase::Show();
    // The names bind by position, so they must keep the order of the fields in Settings. Swapping
    // the two moves would still compile.
    const auto& [anim, faded, fade, fadeOut, move, moveOut, scale] = _settings;
    const Sequence tweens = BeginShow();
    if (fade.isOn) tweens.Insert(fade.delay, _faded.FadeTo(_faded.opacity, fade.seconds));
    tweens.Insert(move.delay, Follow(move));
    if (scale.isOn)
        tweens.Insert(scale.delay, _part.ScaleTo(1, scale.seconds).SetEase(scale.ease));
    else
        _part.SetScale(1);
    if (!fade.isOn) _faded.SetOpacity(_faded.opacity);
}

void UIAnimFadeScalePosY::Hide() {
    UIAnimBase::Hide();
    const Sequence tweens = BeginHide();
    if (_settings.fadeOut.isOn) {
        // Starts the fade from the full opacity, even if Hide interrupts a fade-in.
        _faded.SetOpacity(_faded.opacity);
        tweens.Insert(_settings.fadeOut.delay, _faded.FadeTo(0, _settings.fadeOut.seconds));
    }
    tweens.Insert(_settings.moveOut.delay, Follow(_settings.moveOut));
}

void UIAnimFadeScalePosY::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _part.SetScale(0);
    // Puts the object at the start of the entrance curves, so that it doesn't jump when a delayed
    // move begins.
    Put(_settings.moveIn, 0);
    _faded.SetOpacity(0);
}

void UIAnimFadeScalePosY::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _part.SetScale(1);
    _part.SetOffset({0, 0});
    _faded.SetOpacity(_faded.opacity);
}

// An effect that is off counts as 0, even if it has a delay. A fade of 0.3 seconds after 0.2 and a
// move of 0.4 without delay give 0.5 in total.
static float EndOf(const auto& channel, bool isOn) {
    return isOn ? channel.delay + channel.seconds : 0;
}

float UIAnimFadeScalePosY::ShowDuration() const {
    const auto& [anim, faded, fade, fadeOut, move, moveOut, scale] = _settings;
    return InitialDelay() +
           std::max({EndOf(fade, fade.isOn), EndOf(move, move.IsOn()), EndOf(scale, scale.isOn)});
}

float UIAnimFadeScalePosY::HideDuration() const {
    const FadeOut& fade = _settings.fadeOut;
    const Move& move = _settings.moveOut;
    return std::max(EndOf(fade, fade.isOn), EndOf(move, move.IsOn()));
}
