#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <array>

// A banner that is gone by the end of its show: its layers appear one after the other, wait, and fade
// together. Hiding plays only that fade.
class UIAnimBanner final : public UIAnimBase {
public:
    struct Layer {
        Ref<SceneObject> target;
        float delay = 0, seconds = 0;
        // On its way in: the scale, and how far above its place it is.
        AnimationCurve scale{{{0, 1}}}, lift;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Layer background{.seconds = 0.6f};
        Layer beat{.delay = 0.2f, .seconds = 0.9f};
        Layer glow{.delay = 0.5f, .seconds = 0.8f};
        Layer text{.delay = 0.6f, .seconds = 0.6f};
        float holdSeconds = 2, outroSeconds = 0.6f;
        // For all layers together.
        float durationScale = 1, delayOffset = 0, opacityScale = 1;
        float beatScale = 1;
    };
    explicit UIAnimBanner(Settings settings);

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override { return _settings.outroSeconds; }

    void OnCreate() override;

private:
    float DelayOf(const Layer& layer) const;
    float SecondsOf(const Layer& layer) const;
    void Put(std::size_t layer, float time) const;
    void FadeOut(const Sequence& tweens, float at) const;

    Settings _settings;
    std::array<Layer, 4> _layers;
    std::array<AnimatedPart, 4> _parts;
};
