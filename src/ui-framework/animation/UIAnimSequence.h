#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// Lets the parts of a screen grow and fade in one after the other, and go in the opposite order, twice as
// fast. Each needs an opacity group, and ends at full size.
class UIAnimSequence final : public UIAnimBase {
public:
    enum class AutoPlay { None, In, Out, InAndOut };

    struct Element {
        Ref<SceneObject> target;
        float extraDelay = 0;
    };
    struct Settings {
        UIAnimBase::Settings anim;  // playOnEnable stands for its autoShowOnEnable
        AutoPlay playOnEnable = AutoPlay::In;
        std::vector<Element> elements;
        float scaleSeconds = 0.5f, fadeSeconds = 0.3f;
        float hiddenScale = 0;
        Ease inEase = SoftEase(), outEase = SoftEase();
        float delayBetweenItems = 0.1f, holdSeconds = 0.5f, outDurationFactor = 0.5f;
        bool enableOut = true;           // off: PlayInAndOut only plays in
        bool disableOnComplete = false;  // switches its object off after the way out
        bool controlTouches = false;     // what isn't there can't be touched
    };
    explicit UIAnimSequence(Settings settings);

    void PlayIn();
    void PlayOut();
    void PlayInAndOut();  // with a hold between
    // After the list of elements has changed.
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
    float PaceOf(Phase phase) const;  // 1: as the settings say
    float SpanOf(Phase phase) const;
    void Insert(const Sequence& tweens, float at, Phase phase) const;
    void CompleteIn();
    void CompleteOut();

    Settings _settings;
    std::vector<AnimatedPart> _parts;  // of the elements
};
