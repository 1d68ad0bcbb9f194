#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// A banner that appears and disappears in one show: the layers fade in one after another, hold, and fade out
// together. Hide() plays only the fade-out.
class UIAnimBanner final : public UIAnimBase {
public:
    struct Timing {
        float delay, seconds;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        // All optional.
        Ref<SceneObject> background, beat, glow, text;
        Timing backgroundTiming{0, 0.6f}, beatTiming{0.2f, 0.9f}, glowTiming{0.5f, 0.8f},
            textTiming{0.6f, 0.6f};
        float holdSeconds = 2, outroSeconds = 0.6f;
        // During the intro: the scale of `beat`, and the height of `text` above its place.
        AnimationCurve beatScale{{{0, 1}}}, textLift;
        float beatScaleFactor = 1;
        // Apply to all layers.
        float durationScale = 1, delayOffset = 0, opacityScale = 1;
    };
    explicit UIAnimBanner(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override { return _settings.outroSeconds; }

    void OnCreate() override;

private:
    struct Layer {
        AnimatedPart part;
        Timing timing;
        AnimationCurve scale, lift;
    };
    Timing Adjusted(Timing timing) const;
    void Put(const Layer& layer, float time) const;
    void FadeOut(const Sequence& tweens, float at) const;

    Settings _settings;
    std::vector<Layer> _layers;
};
