#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// Scales and fades the parts of a screen in one after the other, and out in reverse order, by default twice
// as fast. Each part needs an OpacityGroup and ends at a scale of 1.
class UIAnimSequence final : public UIAnimBase {
public:
    enum class AutoPlayMode { None, In, Out, InAndOut };

    struct Element {
        Ref<SceneObject> target;
        float extraDelay = 0;
    };
    struct Settings {
        UIAnimBase::Settings anim;  // playOnEnable replaces its autoShowOnEnable
        AutoPlayMode playOnEnable = AutoPlayMode::In;
        std::vector<Element> elements;
        float scaleSeconds = 0.5f, fadeSeconds = 0.3f;
        float hiddenScale = 0;
        Ease inEase = SoftEase(), outEase = SoftEase();
        float delayBetweenItems = 0.1f, holdSeconds = 0.5f, outDurationFactor = 0.5f;
        bool enableOut = true;           // if off, PlayInAndOut only plays in
        bool disableOnComplete = false;  // deactivates its object after playing out
        bool controlTouches = false;     // hidden elements ignore touches
    };
    explicit UIAnimSequence(Settings settings);

    Event<>& OnInComplete = OnShowComplete;
    Event<>& OnOutComplete = OnHideComplete;

    void PlayIn();
    void PlayOut();
    void PlayInAndOut();  // with a hold between
    void SetElements(std::vector<Element> elements);

    void Show() override { PlayIn(); }
    void Hide() override { PlayOut(); }
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + SpanOf(Phase::In); }
    float HideDuration() const override { return InitialDelay() + SpanOf(Phase::Out); }

    void OnCreate() override;
    void OnEnable() override;

private:
    enum class Phase { In, Out };

    void Put(bool isShown);
    void SetTouchable(bool isOn) const;
    float StartOf(std::size_t element, Phase phase) const;
    float PaceOf(Phase phase) const;  // factor for the durations
    float SpanOf(Phase phase) const;
    void Insert(const Sequence& tweens, float at, Phase phase) const;
    void CompleteIn();
    void CompleteOut();

    Settings _settings;
    std::vector<AnimatedPart> _parts;  // of the elements
};
