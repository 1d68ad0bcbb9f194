#include "shelf/animation/UIAnimBeatBanner.h"

#include <algorithm>

constexpr float MinSeconds = 0.01f, MinFactor = 0.01f;

void UIAnimBeatBanner::OnCreate() {
    _layers = {{AnimatedPart(_settings.background), _settings.backgroundTiming, false},
               {AnimatedPart(_settings.glow), _settings.glowTiming, true},
               {AnimatedPart(_settings.box), _settings.boxTiming, true}};
    for (const Layer& layer : _layers) CanFade(layer.part);
    _rotating = AnimatedPart(_settings.rotating);
}

float UIAnimBeatBanner::DelayOf(const Layer& layer, Way way) const {
    return std::max(way == Way::In ? layer.timing.introDelay : layer.timing.outroDelay, 0.0f);
}

float UIAnimBeatBanner::SecondsOf(const Layer& layer, Way way) const {
    const float in = std::max(layer.timing.introSeconds, MinSeconds);
    return way == Way::In ? in : std::max(in * std::max(_settings.outroFactor, MinFactor), MinSeconds);
}

float UIAnimBeatBanner::LengthOf(Way way) const {
    float length = 0;
    for (const Layer& layer : _layers) length = std::max(length, DelayOf(layer, way) + SecondsOf(layer, way));
    return length;
}

float UIAnimBeatBanner::ShowDuration() const {
    return InitialDelay() + LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f) + LengthOf(Way::Out);
}

void UIAnimBeatBanner::Insert(const Sequence& tweens, float at, Way way) const {
    const AnimationCurve& scale = way == Way::In ? _settings.introScale : _settings.outroScale;
    for (const Layer& layer : _layers)
        tweens.Insert(at + DelayOf(layer, way),
                      Progress(SecondsOf(layer, way), [&layer, &scale, way](float time) {
                          if (layer.pops) layer.part.SetScale(scale.At(time));
                          layer.part.SetOpacity(layer.part.opacity * (way == Way::In ? time : 1 - time));
                      }));
}

void UIAnimBeatBanner::Show() {
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    const float leaves = LengthOf(Way::In) + std::max(_settings.holdSeconds, 0.0f);
    Insert(tweens, 0, Way::In);
    Insert(tweens, leaves, Way::Out);

    const float delay = std::max(_settings.rotationDelay, 0.0f);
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
    for (const Layer& layer : _layers) {
        if (layer.pops) layer.part.SetScale(0);
        layer.part.SetOpacity(0);
    }
    _rotating.SetTurn(0);
}

void UIAnimBeatBanner::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const Layer& layer : _layers) {
        layer.part.SetScale(1);
        layer.part.SetOpacity(layer.part.opacity);
    }
}
