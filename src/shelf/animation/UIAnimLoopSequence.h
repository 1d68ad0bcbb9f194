#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// An endless wave of pulses through a row of objects. A show completes after the first round.
class UIAnimLoopSequence final : public UIAnimBase {
public:
    struct Element {
        Ref<SceneObject> target;
        float restScale = 1, extraDelay = 0;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        std::vector<Element> elements;
        float peakScale = 2.5f;  // relative to the rest scale
        float growSeconds = 0.25f, shrinkSeconds = 0.5f;
        Ease growEase = SoftEase(), shrinkEase = SoftEase();
        float nextStartsAt = 0.75f;  // share of `growSeconds` after which the next element starts
        float pause = 0;             // between two rounds
    };
    explicit UIAnimLoopSequence(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + RoundSeconds(); }
    float HideDuration() const override { return _settings.shrinkSeconds; }

    void OnCreate() override;
    void OnDisable() override;

private:
    float RoundSeconds() const;
    float StartOf(std::size_t element) const;
    float ScaleAt(float sinceStart) const;
    void Rest() const;

    Settings _settings;
    std::vector<AnimatedPart> _parts;
};
