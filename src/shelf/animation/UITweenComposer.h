#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// Plays the other animations on its object, in parallel or in sequence. A show or hide completes as soon as
// the last of them has started.
class UITweenComposer final : public UIAnimBase {
public:
    enum class Mode { Parallel, Sequential };

    struct Settings {
        UIAnimBase::Settings anim;
        Mode mode = Mode::Parallel;
        bool loops = false;  // a show then never completes
    };
    explicit UITweenComposer(Settings settings) : UIAnimBase(settings.anim), _settings(settings) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return DurationOf(&UIAnimBase::ShowDuration); }
    float HideDuration() const override { return DurationOf(&UIAnimBase::HideDuration); }

    void OnCreate() override;

private:
    float DurationOf(float (UIAnimBase::*duration)() const) const;

    Settings _settings;
    std::vector<Ref<UIAnimBase>> _modules;
};

// Plays the animations on its object's children, one child after another. Completes when the last child has
// started.
class UITweenStagger final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        float delayBetweenItems = 0.06f;
        bool reverseOnHide = true;
    };
    explicit UITweenStagger(Settings settings) : UIAnimBase(settings.anim), _settings(settings) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return DurationOf(&UIAnimBase::ShowDuration); }
    float HideDuration() const override { return DurationOf(&UIAnimBase::HideDuration); }

    void OnCreate() override;

private:
    float DurationOf(float (UIAnimBase::*duration)() const) const;

    Settings _settings;
    std::vector<std::vector<Ref<UIAnimBase>>> _children;  // only children with animations
};
