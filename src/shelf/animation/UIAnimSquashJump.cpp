/*
 * Loops a wait, a wobble, a crouch, a jump and a springy landing on one part. Show() computes the
 * start times and puts the steps into one endless sequence; both end states reset the part to its
 * rest pose, so stopping leaves no squash or offset behind.
 */
#include "shelf/animation/UIAnimSquashJump.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

constexpr float PauseBeforeJump = 0.08f;
constexpr glm::vec2 Crouching{1.12f, 0.82f}, Rising{0.88f, 1.18f}, Landing{1.1f, 0.86f};
// In multiples of `phaseSeconds`: with its default of 0.12, landing takes 0.096 seconds and
// recovering 0.18.
constexpr float LandingPhases = 0.8f, RecoveringPhases = 1.5f;

void UIAnimSquashJump::OnCreate() {
    _part = AnimatedPart(_settings.target);
    if (_part) return;
    Log::Error("[UIAnimSquashJump] target not assigned.");
    SetEnabled(false);
}

void UIAnimSquashJump::Show() {
    SetHiddenState();
    if (!_part) return;
    // Binds by position, so the names must follow the order of the fields in Settings. Swapping
    // two floats there would still compile but mix up their values.
    const auto& [anim, target, degrees, shakeSeconds, vibrato, height, phase, arcSeconds, wait, arc] =
        _settings;
    // The shake yields whole rotations, while SetTurn() is given the difference from the part's
    // own rotation.
    const Tween shake = Tween::Shake([target = target] { return target->Rotation(); },
                                     [part = _part](float turn) { part.SetTurn(turn - part.rotation); },
                                     degrees, shakeSeconds, vibrato)
                            .LinkTo(*target);
    // With the defaults the crouch starts at 1.4 + 0.35 + 0.08 = 1.83 seconds, the jump at 1.95
    // and the landing at 2.4. Recovering is appended after the landing, so a loop lasts 2.676
    // seconds.
    const float crouches = wait + shakeSeconds + PauseBeforeJump, jumps = crouches + phase,
                lands = jumps + arcSeconds;
    BeginTweens(InitialDelay())
        .Insert(wait, shake)
        .Insert(crouches, _part.ScaleTo(Crouching, phase))
        .Insert(jumps, _part.ScaleTo(Rising, phase))
        .Insert(jumps, Progress(arcSeconds,
                                [this](float time) {
                                    _part.SetOffset({0, _settings.height * _settings.arc.At(time)});
                                }))
        .Insert(lands, _part.ScaleTo(Landing, LandingPhases * phase))
        .Append(_part.ScaleTo(1, RecoveringPhases * phase).SetEase(Ease::OutElastic))
        .SetLoops(Tween::Endless);
}

void UIAnimSquashJump::Hide() {
    SetHiddenState();
    InvokeHideComplete();
}

void UIAnimSquashJump::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _part.Reset();
}

void UIAnimSquashJump::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _part.Reset();
}
