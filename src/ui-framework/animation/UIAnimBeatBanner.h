#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <array>

// A banner that is gone by the end of its show: its ground fades in, a glow and a box pop up on it, all wait,
// and go faster than they came, while the glow turns slowly. Hiding plays only the way out.
class UIAnimBeatBanner final : public UIAnimBase {
public:
    struct Layer {
        Ref<SceneObject> target;
        bool isOn = true;
        float introDelay = 0, introSeconds = 0, outroDelay = 0;
        // The scale on each way.
        AnimationCurve introScale = AnimationCurve::EaseInOut();
        AnimationCurve outroScale{{{0, 1}, {1, 0}}};
    };
    struct Rotation {
        Ref<SceneObject> target;
        bool isOn = true;
        float secondsPerTurn = 9, delay = 0;
        bool isClockwise = false;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        float holdSeconds = 2, outroFactor = 0.65f;
        Layer background{.introSeconds = 0.15f, .introScale{{{0, 1}}}, .outroScale{{{0, 1}}}};
        Layer glow{.introSeconds = 0.45f};
        Layer box{.introDelay = 0.08f, .introSeconds = 0.4f};
        Rotation rotation;
    };
    explicit UIAnimBeatBanner(Settings settings);

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override { return LengthOf(Way::Out); }

    void OnCreate() override;

private:
    enum class Way { In, Out };

    float SecondsOf(const Layer& layer, Way way) const;
    float LengthOf(Way way) const;
    void Insert(const Sequence& tweens, float at, Way way) const;

    Settings _settings;
    std::array<Layer, 3> _layers;
    std::array<AnimatedPart, 3> _parts;
    AnimatedPart _turning;
};
