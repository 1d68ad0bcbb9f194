/*
 * Fills `_layers` once in OnCreate and plays them in a single sequence. Show runs Put over the
 * time span of each layer that has an object, notes when the last one ends and places the common
 * fade-out after the hold. Hide starts the same fade-out at once. The tweens refer to entries of
 * `_layers`, so the vector mustn't change while they run.
 */
#include "shelf/animation/UIAnimBanner.h"

#include <algorithm>

constexpr float MinSeconds = 0.01f;

// An offset of -0.3 moves a delay of 0.5 to 0.2, and one of 0.2 to 0 rather than below it. The
// length stays above zero even with a `durationScale` of 0.
UIAnimBanner::Timing UIAnimBanner::Adjusted(Timing timing) const {
    return {std::max(timing.delay + _settings.delayOffset, 0.0f),
            std::max(timing.seconds * _settings.durationScale, MinSeconds)};
}

void UIAnimBanner::OnCreate() {
    // The returned reference holds only until the next call, whose push_back may move the layers.
    const auto add = [this](const Ref<SceneObject>& target, Timing timing, AnimationCurve scale = {{{0, 1}}},
                            AnimationCurve lift = {}) -> AnimatedPart& {
        _layers.push_back({AnimatedPart(target), Adjusted(timing), std::move(scale), std::move(lift)});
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
        // Without this, a layer with a delay would keep its earlier look until its tween starts.
        Put(layer, 0);
        const auto [delay, seconds] = layer.timing;
        tweens.Insert(delay, Progress(seconds, [this, &layer](float time) { Put(layer, time); }));
        shown = std::max(shown, delay + seconds);
    }
    // With the default timings the layers end at 0.6, 1.1, 1.3 and 1.2, so the fade-out starts at
    // 1.3 + 2 = 3.3 seconds.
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
    for (const Timing& timing :
         {_settings.backgroundTiming, _settings.beatTiming, _settings.glowTiming, _settings.textTiming}) {
        const auto [delay, seconds] = Adjusted(timing);
        shown = std::max(shown, delay + seconds);
    }
    return InitialDelay() + shown + _settings.holdSeconds + _settings.outroSeconds;
}
