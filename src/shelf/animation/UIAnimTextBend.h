#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

class UIText;

// Bends a line of text into an arch or around a circle: permanently, once, or in a wave or breathing loop.
// Letters can also be scaled and tilted by their position in the line.
class UIAnimTextBend final : public UIAnimBase {
public:
    enum class Shape { ArchVertical, ArchHorizontal, Radial };
    enum class Mode { Static, OneShot, LoopWave, LoopBreathe };

    struct Settings {
        UIAnimBase::Settings anim;
        Ref<UIText> text;  // default: that of its own object
        Shape shape = Shape::ArchVertical;
        Mode mode = Mode::Static;
        float amount = 1;  // 0 is flat

        AnimationCurve arch{{{0, 0, 0, 1}, {0.5f, 1}, {1, 0, -1, 0}}};
        float bendHeight = 40;
        float radius = 300, arcCentre = 0, arcSweep = 120;  // degrees, clockwise from straight up
        bool isClockwise = true;

        float bendSeconds = 0.4f;
        Ease bendEase = Ease::Curve({{{0, 0, 0, 2}, {1, 1}}});
        float waveSeconds = 1.5f, waveStagger = 0.04f;  // phase shift between letters, in waves
        float breatheMin = 0, breatheMax = 1, breatheSeconds = 1;

        AnimationCurve bulge = OutAndBack();
        float bulgeAmount = 0;
        AnimationCurve tilt = AnimationCurve::EaseInOut();
        float tiltDegrees = 0;
    };
    explicit UIAnimTextBend(Settings settings);

    void SetTextBendAmount(float amount);  // also the amount at rest
    void TextBend();                       // from flat
    void TextRelax();                      // to flat
    void TextWaveStart();
    void TextWaveStop() { ApplyRest(); }
    void TextBreatheStart();
    void TextBreatheStop() { ApplyRest(); }
    // Without an animation, like the following.
    void ApplyRest() { StandAt(_settings.amount); }
    void Flatten() { StandAt(0); }
    void ShowStatic();  // completes the show in any mode

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override {
        return _settings.mode == Mode::OneShot ? _settings.bendSeconds : 0;
    }
    float HideDuration() const override { return ShowDuration(); }

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void StandAt(float amount);
    Tween BendTo(float amount);

    Settings _settings;
    float _amount, _phase = 0;
    bool _isWaving = false;
};
