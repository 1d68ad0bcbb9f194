#include "shelf/animation/UIAnimBanner.h"

#include <algorithm>

constexpr float MinSeconds = 0.01f;

void UIAnimBanner::OnCreate() {
    const auto add = [this](const Ref<SceneObject>& target, Timing timing, AnimationCurve scale = {{{0, 1}}},
                            AnimationCurve lift = {}) -> AnimatedPart& {
        const float delay = std::max(timing.delay + _settings.delayOffset, 0.0f);
        const float seconds = std::max(timing.seconds * _settings.durationScale, MinSeconds);
        _layers.push_back({AnimatedPart(target), delay, seconds, std::move(scale), std::move(lift)});
        CanFade(_layers.back().part);
        return _layers.back().part;
    };
    add(_settings.background, _settings.backgroundTiming);
    add(_settings.beat, _settings.beatTiming, _settings.beatScale).scale =
        glm::vec2(_settings.beatScaleFactor);
    add(_settings.glow, _settings.glowTiming);
    add(_settings.text, _settings.textTiming, {{{0, 1}}}, _settings.textLift);
}

void UIAnimBanner::Put(const Layer& layer, float time) const {
    layer.part.SetScale(layer.scale.At(time));
    layer.part.SetOffset({0, layer.lift.At(time)});
    layer.part.SetOpacity(_settings.opacityScale * time);
}

void UIAnimBanner::Show() {
    const Sequence tweens = BeginShow();
    float shown = 0;
    for (const Layer& layer : _layers) {
        if (!layer.part) continue;
        Put(layer, 0);
        tweens.Insert(layer.delay, Progress(layer.seconds, [this, &layer](float time) { Put(layer, time); }));
        shown = std::max(shown, layer.delay + layer.seconds);
    }
    FadeOut(tweens, shown + std::max(_settings.holdSeconds, 0.0f));
}

void UIAnimBanner::FadeOut(const Sequence& tweens, float at) const {
    for (const Layer& layer : _layers) tweens.Insert(at, layer.part.FadeTo(0, _settings.outroSeconds));
}

void UIAnimBanner::Hide() {
    FadeOut(BeginHide(), 0);
}

void UIAnimBanner::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    for (const Layer& layer : _layers) layer.part.SetOpacity(0);
}

void UIAnimBanner::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const Layer& layer : _layers) layer.part.SetOpacity(1);
}

float UIAnimBanner::ShowDuration() const {
    float shown = 0;
    for (const Layer& layer : _layers) shown = std::max(shown, layer.delay + layer.seconds);
    return InitialDelay() + shown + _settings.holdSeconds + _settings.outroSeconds;
}
