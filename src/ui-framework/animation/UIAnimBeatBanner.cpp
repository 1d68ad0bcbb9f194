/*
 * Builds the way in, the wait and the way out as one sequence, with the rotation running beside
 * them. LengthOf gives the time of the slowest layer on each way, from which Show places the way
 * out and ShowDuration gets its total. Hide inserts the same way out at the start of its own
 * sequence.
 */
#include "ui-framework/animation/UIAnimBeatBanner.h"

#include <algorithm>

constexpr float LeastSeconds = 0.01f;

UIAnimBeatBanner::UIAnimBeatBanner(Settings settings)
    : UIAnimBase(settings.anim),
      _settings(std::move(settings)),
      _layers{_settings.background, _settings.glow, _settings.box} {}

void UIAnimBeatBanner::OnCreate() {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        _parts[i] = AnimatedPart(_layers[i].target);
        CanFade(_parts[i]);
    }
    // Only its rotation is animated, so it can be the same object as a layer without their tweens
    // overwriting each other.
    _turning = AnimatedPart(_settings.rotation.target);
}

float UIAnimBeatBanner::SecondsOf(const Layer& layer, Way way) const {
    const float in = std::max(layer.introSeconds, LeastSeconds);
    // With the default factor of 0.65, a box that takes 0.4 seconds to appear leaves in 0.26.
    return way == Way::In ? in : std::max(in * std::max(_settings.outroFactor, 0.01f), LeastSeconds);
}

static float DelayOf(const UIAnimBeatBanner::Layer& layer, bool isOut) {
    return std::max(isOut ? layer.outroDelay : layer.introDelay, 0.0f);
}

float UIAnimBeatBanner::LengthOf(Way way) const {
    float length = 0;
    // The longest layer counts, including its delay: by default the box with 0.08 + 0.4 = 0.48
    // seconds on the way in.
    for (const Layer& layer : _layers)
        if (layer.isOn) length = std::max(length, DelayOf(layer, way == Way::Out) + SecondsOf(layer, way));
    return length;
}

float UIAnimBeatBanner::ShowDuration() const {
    return InitialDelay() + LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f) + LengthOf(Way::Out);
}

void UIAnimBeatBanner::Insert(const Sequence& tweens, float at, Way way) const {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const Layer& layer = _layers[i];
        const AnimatedPart& part = _parts[i];
        if (!layer.isOn || !part) continue;
        const AnimationCurve& scale = way == Way::In ? layer.introScale : layer.outroScale;
        // The captured references point into the member arrays, not to locals, so they stay valid
        // after this method returns.
        tweens.Insert(at + DelayOf(layer, way == Way::Out),
                      Progress(SecondsOf(layer, way), [&part, &scale, way](float time) {
                          part.SetScale(scale.At(time));
                          // Scales the captured opacity, so a part that starts at 0.8 is at 0.4
                          // halfway through either way.
                          part.SetOpacity(part.opacity * (way == Way::In ? time : 1 - time));
                      }));
    }
}

void UIAnimBeatBanner::Show() {
    // Must precede the base call, because it sets the state to Hidden. It also puts delayed layers
    // at their starting scale and undoes the previous turn.
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    const float leaves = LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f);
    Insert(tweens, 0, Way::In);
    Insert(tweens, leaves, Way::Out);

    const auto& [target, isOn, secondsPerTurn, delay, isClockwise] = _settings.rotation;
    // The turn lasts until the last layer has left. By default that is 2.48 + 0.2925 = 2.7725
    // seconds, which gives about 111 degrees at 9 seconds per turn. A delay beyond the end leaves
    // nothing to turn.
    const float begin = std::max(delay, 0.0f), seconds = leaves + LengthOf(Way::Out) - begin;
    if (!isOn || seconds <= 0) return;
    const float angle = 360 * seconds / std::max(secondsPerTurn, LeastSeconds);
    tweens.Insert(begin, _turning.TurnTo(isClockwise ? -angle : angle, seconds).SetEase(Ease::Linear));
}

void UIAnimBeatBanner::Hide() {
    UIAnimBase::Hide();
    Insert(BeginHide(), 0, Way::Out);
}

void UIAnimBeatBanner::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        _parts[i].SetScale(_layers[i].introScale.At(0));
        _parts[i].SetOpacity(0);
    }
    _turning.SetTurn(0);
}

void UIAnimBeatBanner::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const AnimatedPart& part : _parts) {
        part.SetScale(1);
        part.SetOpacity(part.opacity);
    }
}
