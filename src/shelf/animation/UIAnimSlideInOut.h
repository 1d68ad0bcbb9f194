#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// Objects slide in one after another from one side, and out again after a while. List items slide relative to
// their place in the list; objects that have left stay outside.
class UIAnimSlideInOut final : public UIAnimBase {
public:
    struct Phase {
        float seconds;
        Ease ease;
    };
    struct Settings {
        UIAnimBase::Settings anim;
        std::vector<Ref<SceneObject>> targets;
        SlideDirection direction = SlideDirection::Left;  // the side they come from
        bool exitSameSide = false;                        // if false, they leave on the opposite side
        bool autoPlayOut = true;
        float holdSeconds = 2;  // before sliding out
        float delayBetweenItems = 0.08f, offset = 500;
        Phase in{0.4f, Ease::OutBack}, out{0.3f, Ease::InBack};
    };
    explicit UIAnimSlideInOut(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    Event<>& OnInComplete = OnShowComplete;
    Event<>& OnOutComplete = OnHideComplete;

    void SetTargets(const std::vector<Ref<SceneObject>>& targets);

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + Span(_settings.in); }
    float HideDuration() const override { return Span(_settings.out); }

    void OnCreate() override { SetTargets(_settings.targets); }

private:
    float Span(const Phase& phase) const;
    void Put(glm::vec2 offset) const;
    void Slide(const Sequence& tweens, glm::vec2 offset, const Phase& phase) const;
    glm::vec2 Away() const { return WayOf(_settings.direction) * _settings.offset; }

    Settings _settings;
    std::vector<AnimatedPart> _parts;
};
