#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// A banner that is gone by the end of its show: its layers appear one after the other, wait, and fade
// together. Hiding plays only that fade.
class UIAnimBanner final : public UIAnimBase {
public:
    struct Timing {
        float delay, seconds;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        // Those that there are.
        Ref<SceneObject> background, beat, glow, text;
        Timing backgroundTiming{0, 0.6f}, beatTiming{0.2f, 0.9f}, glowTiming{0.5f, 0.8f},
            textTiming{0.6f, 0.6f};
        float holdSeconds = 2, outroSeconds = 0.6f;
        // On their way in: the scale of the beat, and how far above its place the text is.
        AnimationCurve beatScale{{{0, 1}}}, textLift;
        float beatScaleFactor = 1;
        // For all layers together.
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
        float delay, seconds;
        AnimationCurve scale, lift;
    };
    void Put(const Layer& layer, float time) const;
    void FadeOut(const Sequence& tweens, float at) const;

    Settings _settings;
    std::vector<Layer> _layers;
};
