/*
 * Runs up to four independent tweens for each part, one for each property that is switched on.
 * Play() kills what is running and starts afresh; Start() applies the first value, then either
 * loops the tween or counts it in _pending, so that the last one to end raises
 * OnAnimationFinished. The tweens refer to _parts and _settings, which stay unchanged after
 * OnCreate().
 */
#include "ui-framework/animation/UIAnimLoop.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

// Keeps a duration of zero or less from reaching a tween.
constexpr float MinSeconds = 0.01f;

void UIAnimLoop::OnCreate() {
    for (const Ref<SceneObject>& target : _settings.targets) _parts.emplace_back(target);
    if (_parts.empty()) _parts.emplace_back(Object());
}

void UIAnimLoop::OnEnable() {
    if (_settings.autoPlay) Play();
}

static float ValueOf(const auto& pulse, float time) {
    // The clamp holds a curve that overshoots within min and max. With 1 and 1.08, a curve value
    // of 0.5 gives 1.04.
    return pulse.min + (pulse.max - pulse.min) * std::clamp(pulse.curve.At(time), 0.0f, 1.0f);
}

// Keeps an axis that isn't animated, so that other code can move it.
static void Shift(const AnimatedPart& part, const UIAnimLoop::Position& way, float time) {
    if (!part.rect) return;
    glm::vec2 place = part.rect->Position();
    // Counts from the stored position, not the current one, so that repeated loops don't drift.
    if (way.x.isOn) place.x = part.position.x + way.x.offset * way.x.curve.At(time);
    if (way.y.isOn) place.y = part.position.y + way.y.offset * way.y.curve.At(time);
    part.rect->SetPosition(place);
}

void UIAnimLoop::Play() {
    Tween::KillAll(*this);
    // Killed tweens no longer count down, so a leftover count would keep the new run from ever
    // finishing.
    _pending = 0;
    const Settings& to = _settings;
    for (const AnimatedPart& part : _parts) {
        if (!part) continue;
        if (to.rotation.isOn)
            Start(to.rotation.seconds, to.rotation.delay, [&part, &turn = to.rotation](float time) {
                part.SetTurn(turn.angle * turn.curve.At(time));
            });
        if (to.scalePulse.isOn)
            Start(to.scalePulse.seconds, to.scalePulse.delay,
                  [&part, &pulse = to.scalePulse](float time) { part.SetScale(ValueOf(pulse, time)); });
        if (to.alphaPulse.isOn && part.group)
            Start(to.alphaPulse.seconds, to.alphaPulse.delay,
                  [&part, &pulse = to.alphaPulse](float time) { part.SetOpacity(ValueOf(pulse, time)); });
        if (part.rect && (to.position.x.isOn || to.position.y.isOn))
            Start(to.position.seconds, to.position.delay,
                  [&part, &way = to.position](float time) { Shift(part, way, time); });
    }
    OnPlay();
}

// The first value is set at once, so a part already stands in its starting pose during the delay.
// With an initialDelay of 0.5 and a delay of 0.2, a single run waits 0.7 seconds and a looping one
// 0.5.
void UIAnimLoop::Start(float seconds, float delay, std::function<void(float)> set) {
    set(0);
    const Tween tween = Progress(std::max(seconds, MinSeconds), std::move(set))
                            .SetDelay(_settings.initialDelay + (_settings.loops ? 0 : delay))
                            .Unscaled(_settings.useUnscaledTime)
                            .LinkTo(*this);
    if (_settings.loops) {
        tween.SetLoops(Tween::Endless);
        return;
    }
    ++_pending;
    tween.OnComplete([this] {
        if (--_pending == 0) OnAnimationFinished();
    });
}

void UIAnimLoop::Stop() {
    // Has to come before the reset, or a running tween would overwrite the restored state.
    Tween::KillAll(*this);
    for (const AnimatedPart& part : _parts) part.Reset();
    OnStop();
}
