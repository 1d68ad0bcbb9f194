/*
 * Plays entrance, hold and exit in one sequence, with Insert adding the tweens of either way.
 * DelayOf and SecondsOf clamp the settings, and LengthOf builds on them, so the tweens and the
 * reported durations rest on the same numbers. Show places the exit after the entrance and the
 * hold, while Hide inserts the exit alone. The tweens refer to entries of `_layers`, which is
 * filled in the constructor and keeps its size.
 */
#include "shelf/animation/UIAnimBeatBanner.h"

#include <algorithm>

constexpr float MinSeconds = 0.01f, MinFactor = 0.01f;

// Reads from `_settings`, which is declared before `_layers` and so is ready here, whereas the
// parameter has already been moved from. The box must stay last, because OnCreate finds it with
// back().
UIAnimBeatBanner::UIAnimBeatBanner(Settings settings)
    : UIAnimBase(settings.anim),
      _settings(std::move(settings)),
      _layers{{_settings.background, {_settings.backgroundTiming}, false},
              {_settings.glow, _settings.glowPop},
              {_settings.box, _settings.boxPop}} {}

void UIAnimBeatBanner::OnCreate() {
    for (Layer& layer : _layers) {
        layer.part = AnimatedPart(layer.target);
        CanFade(layer.part);
    }
    _layers.back().part.rotation = 0;  // the box is always upright
    _rotating = AnimatedPart(_settings.rotating);
}

float UIAnimBeatBanner::DelayOf(const Layer& layer, Way way) const {
    return std::max(way == Way::In ? layer.pop.timing.introDelay : layer.pop.timing.outroDelay, 0.0f);
}

// The exit has no length of its own: an entrance of 0.45 seconds and a factor of 0.65 give 0.2925.
float UIAnimBeatBanner::SecondsOf(const Layer& layer, Way way) const {
    const float in = std::max(layer.pop.timing.introSeconds, MinSeconds);
    return way == Way::In ? in : std::max(in * std::max(_settings.outroFactor, MinFactor), MinSeconds);
}

float UIAnimBeatBanner::LengthOf(Way way) const {
    float length = 0;
    for (const Layer& layer : _layers)
        if (layer.pop.isOn) length = std::max(length, DelayOf(layer, way) + SecondsOf(layer, way));
    return length;
}

float UIAnimBeatBanner::ShowDuration() const {
    return InitialDelay() + LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f) + LengthOf(Way::Out);
}

void UIAnimBeatBanner::Insert(const Sequence& tweens, float at, Way way) const {
    for (const Layer& layer : _layers) {
        if (!layer.pop.isOn) continue;
        const AnimationCurve& scale = way == Way::In ? layer.pop.introScale : layer.pop.outroScale;
        tweens.Insert(at + DelayOf(layer, way),
                      Progress(SecondsOf(layer, way), [&layer, &scale, way](float time) {
                          if (layer.scales) layer.part.SetScale(scale.At(time));
                          // Fades relative to the part's own opacity, so a part that is half
                          // transparent by design never gets more opaque than that.
                          layer.part.SetOpacity(layer.part.opacity * (way == Way::In ? time : 1 - time));
                      }));
    }
}

void UIAnimBeatBanner::Show() {
    // Layers with a delay have to be invisible until their tweens start.
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    const float leaves = LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f);
    Insert(tweens, 0, Way::In);
    Insert(tweens, leaves, Way::Out);

    const float delay = std::max(_settings.rotationDelay, 0.0f);
    // The turning lasts until the end of the exit: by default 0.48 + 2 + 0.2925 = 2.7725 seconds,
    // which at 9 seconds per turn makes about 111 degrees.
    const float seconds = leaves + LengthOf(Way::Out) - delay;
    if (seconds <= 0) return;
    const float angle = 360 * seconds / std::max(_settings.secondsPerTurn, MinSeconds);
    tweens.Insert(delay,
                  _rotating.TurnTo(_settings.isClockwise ? -angle : angle, seconds).SetEase(Ease::Linear));
}

void UIAnimBeatBanner::Hide() {
    UIAnimBase::Hide();
    Insert(BeginHide(), 0, Way::Out);
}

void UIAnimBeatBanner::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _rotating.SetTurn(0);
    for (const Layer& layer : _layers) {
        if (layer.scales) layer.part.SetScale(0);
        layer.part.SetTurn(0);
        layer.part.SetOpacity(0);
    }
}

void UIAnimBeatBanner::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const Layer& layer : _layers) {
        layer.part.SetScale(1);
        layer.part.SetOpacity(layer.part.opacity);
    }
}
