/*
 * Runs the rise and the sway as separate sequences, since the sway loops endlessly and the rise
 * must end. Each update of the rise calls FadeAtTrigger, which starts the fade once the object is
 * as high as the trigger. The end of the fade, not of the rise, stops everything and reports
 * completion, so the trigger has to be within reach.
 */
#include "shelf/animation/UIAnimCollectableRise.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

constexpr float Height = 2000;

UIAnimCollectableRise::UIAnimCollectableRise(Settings settings)
    : UIAnimBase(settings.anim), _settings(std::move(settings)) {
    SetAutoShowOnEnable(false);
}

void UIAnimCollectableRise::OnCreate() {
    if (!_settings.target) _settings.target = Object();
    _part = AnimatedPart(_settings.target);
    if (!CanFade(_part)) SetEnabled(false);
}

// At the default speed 2000 / 150, about 13.3 seconds. The lower limit of 1 rules out a division
// by zero.
float UIAnimCollectableRise::RiseSeconds() const {
    return Height / std::max(_settings.speed, 1.0f);
}

void UIAnimCollectableRise::Show() {
    if (!_part.group || !_settings.trigger) return;
    KillAllTweens();
    UIAnimBase::Show();
    _part.SetTurn(0);  // the last rise ended in mid-sway
    // Captures the state anew, so that the rise starts from where the target is now. The turn must
    // be reset before, or the leftover sway would be captured too.
    _part = AnimatedPart(_settings.target);
    _part.SetOpacity(1);
    _isFading = false;
    if (_settings.activateOnPlay) _settings.activateOnPlay->SetActive(true);

    BeginTweens(InitialDelay())
        .Append(_part.OffsetTo({0, Height}, RiseSeconds()).SetEase(_settings.ease))
        .OnUpdate([this] { FadeAtTrigger(); });
    // By default it leans 15 degrees at a quarter of the time and -15 at three quarters. The curve
    // starts and ends at 0, so the loops join without a jump.
    BeginTweens(InitialDelay())
        .Append(
            Progress(_settings.swaySeconds,
                     [this](float time) { _part.SetTurn(_settings.sway.At(time) * _settings.swayAngle); }))
        .SetLoops(Tween::Endless);
}

void UIAnimCollectableRise::FadeAtTrigger() {
    if (_isFading || !_part || !_settings.trigger) return;
    if (_part.object->WorldPosition().y < _settings.trigger->WorldPosition().y) return;
    _isFading = true;
    BeginTweens().Append(_part.FadeTo(0, _settings.fadeSeconds)).OnComplete([this] {
        // Needed because the endless sway, and perhaps the rise, are still running.
        KillAllTweens();
        InvokeShowComplete();
        if (_settings.destroyOnComplete) Object().Destroy();
    });
}

void UIAnimCollectableRise::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _part.SetOpacity(0);
}

void UIAnimCollectableRise::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _part.SetOpacity(1);
}
