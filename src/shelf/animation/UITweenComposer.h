#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// Plays the other animations on its object, all at once or one after the other. Its own show and hide are
// complete as soon as the last of them has begun.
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

// Plays the animations on its object's children, child after child. Complete when the last child has begun.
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
    std::vector<std::vector<Ref<UIAnimBase>>> _children;  // those that have animations
};
