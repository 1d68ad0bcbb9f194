/*
 * Plays four layers from one sequence: each gets its own linear progress from 0 to 1, which Put
 * turns into scale, lift and opacity. The layers and their parts share an index. OnCreate has to
 * capture the parts before a show or hide can move them.
 */
#include "ui-framework/animation/UIAnimBanner.h"

#include <algorithm>

// The layers are copied from _settings, so that member must stay declared before _layers.
UIAnimBanner::UIAnimBanner(Settings settings)
    : UIAnimBase(settings.anim),
      _settings(std::move(settings)),
      _layers{_settings.background, _settings.beat, _settings.glow, _settings.text} {}

void UIAnimBanner::OnCreate() {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        _parts[i] = AnimatedPart(_layers[i].target);
        CanFade(_parts[i]);
    }
    // Replaces the captured scale of the beat, so its curve is multiplied by beatScale from now
    // on.
    _parts[1].scale = glm::vec2(_settings.beatScale);
}

float UIAnimBanner::DelayOf(const Layer& layer) const {
    return std::max(layer.delay + _settings.delayOffset, 0.0f);
}

float UIAnimBanner::SecondsOf(const Layer& layer) const {
    return std::max(layer.seconds * _settings.durationScale, 0.01f);
}

void UIAnimBanner::Put(std::size_t layer, float time) const {
    _parts[layer].SetScale(_layers[layer].scale.At(time));
    _parts[layer].SetOffset({0, _layers[layer].lift.At(time)});
    _parts[layer].SetOpacity(_settings.opacityScale * time);
}

void UIAnimBanner::Show() {
    const Sequence tweens = BeginShow();
    float shown = 0;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        if (!_parts[i]) continue;
        // Applied at once, because a delayed layer would otherwise stay as it was until its turn.
        Put(i, 0);
        const float delay = DelayOf(_layers[i]), seconds = SecondsOf(_layers[i]);
        tweens.Insert(delay, Progress(seconds, [this, i](float time) { Put(i, time); }));
        shown = std::max(shown, delay + seconds);
    }
    // With the default times, the glow is last to arrive at 0.5 + 0.8 = 1.3 seconds, so the fade
    // begins at 3.3.
    FadeOut(tweens, shown + std::max(_settings.holdSeconds, 0.0f));
}

void UIAnimBanner::FadeOut(const Sequence& tweens, float at) const {
    for (const AnimatedPart& part : _parts) tweens.Insert(at, part.FadeTo(0, _settings.outroSeconds));
}

void UIAnimBanner::Hide() {
    FadeOut(BeginHide(), 0);
}

void UIAnimBanner::SetHiddenState() {
    // Running tweens have to stop first, or they would overwrite the opacity set below.
    UIAnimBase::SetHiddenState();
    for (const AnimatedPart& part : _parts) part.SetOpacity(0);
}

void UIAnimBanner::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    for (const AnimatedPart& part : _parts) part.SetOpacity(1);
}

float UIAnimBanner::ShowDuration() const {
    float shown = 0;
    for (const Layer& layer : _layers) shown = std::max(shown, DelayOf(layer) + SecondsOf(layer));
    return InitialDelay() + shown + _settings.holdSeconds + _settings.outroSeconds;
}
