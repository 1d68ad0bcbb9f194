#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// A banner that appears and disappears in one show: the background fades in, glow and box pop up, hold, and
// leave faster than they came, while `rotating` turns slowly. Hide() plays only the exit.
class UIAnimBeatBanner final : public UIAnimBase {
public:
    struct Timing {
        float introDelay, introSeconds, outroDelay = 0;
    };
    struct Pop {
        Timing timing{};
        AnimationCurve introScale = AnimationCurve::EaseInOut(), outroScale{{{0, 1}, {1, 0}}};
        bool isOn = true;  // if off, the part stays hidden
    };
    struct Settings {
        UIAnimBase::Settings anim;
        // All optional.
        Ref<SceneObject> background, glow, box, rotating;
        Timing backgroundTiming{0, 0.15f};
        Pop glowPop{{0, 0.45f}}, boxPop{{0.08f, 0.4f}};
        float holdSeconds = 2, outroFactor = 0.65f;
        float secondsPerTurn = 9, rotationDelay = 0;
        bool isClockwise = false;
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

    struct Layer {
        Ref<SceneObject> target;
        Pop pop;
        bool scales = true;
        AnimatedPart part{};
    };
    float DelayOf(const Layer& layer, Way way) const;
    float SecondsOf(const Layer& layer, Way way) const;
    float LengthOf(Way way) const;
    void Insert(const Sequence& tweens, float at, Way way) const;

    Settings _settings;
    std::vector<Layer> _layers;
    AnimatedPart _rotating;
};
