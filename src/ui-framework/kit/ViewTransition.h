#pragma once

#include "engine/scene/Component.h"
#include "ui-framework/animation/UIAnimBase.h"
#include "ui-framework/navigation/View.h"

class AudioManager;

// What an animation is told that plays with its view: not by itself, and also while the game behind it stands
// still.
inline constexpr UIAnimBase::Settings WithView{.autoShowOnEnable = false, .useUnscaledTime = true};
constexpr UIAnimBase::Settings AfterView(float seconds) {
    return {.initialDelay = seconds, .autoShowOnEnable = false, .useUnscaledTime = true};
}

// Plays the animations beside it as their view comes and goes. A view has one on each part that moves.
class ViewTransition final : public Component, public IViewTransition {
public:
    struct Settings {
        bool isHeard = false;  // as popups are
        bool leaves = true;    // off: it only arrives, and goes with what it stands on
    };
    explicit ViewTransition(Settings settings) : _settings(settings) {}

    // For a view that is there from the first moment.
    void SkipIn() { _skipsIn = true; }

    void Inject(Resolver& from) override;
    void PlayIn() override;
    Task<> PlayOut() override;

private:
    Settings _settings;
    AudioManager* _audio = nullptr;
    bool _skipsIn = false;
};

// What lies below its object comes in one after the other, as far as it is in sight.
class RowsTransition final : public Component, public IViewTransition {
public:
    void PlayIn() override { Arrive().Forget(); }
    Task<> PlayOut() override { co_return; }

private:
    Task<> Arrive();
};
