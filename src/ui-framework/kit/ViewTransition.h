#pragma once

#include "engine/scene/Component.h"
#include "sound/AudioManager.h"
#include "ui-framework/animation/UIAnimBase.h"
#include "ui-framework/navigation/View.h"

// Settings for animations played by their view: no automatic start, and active while the game is paused.
inline constexpr UIAnimBase::Settings WithView{.autoShowOnEnable = false, .useUnscaledTime = true};
constexpr UIAnimBase::Settings AfterView(float seconds) {
    return {.initialDelay = seconds, .autoShowOnEnable = false, .useUnscaledTime = true};
}

// Plays the animations of its object when the view opens and closes. Every animated part needs its own.
class ViewTransition final : public Component, public IViewTransition {
public:
    struct Settings {
        bool isHeard = false;  // plays the popup sounds
        bool leaves = true;    // if off, it only animates in and disappears with its parent
    };
    explicit ViewTransition(Settings settings) : _settings(settings) {}

    // For a view that is visible from the start.
    void SkipIn() { _skipsIn = true; }
    // Replaces the sound with which a heard view closes.
    void SetClosingSound(AudioType sound) { _closingSound = sound; }

    void Inject(Resolver& from) override;
    void PlayIn() override;
    Task<> PlayOut() override;

private:
    Settings _settings;
    AudioManager* _audio = nullptr;
    AudioType _closingSound = AudioType::PopupClose;
    bool _skipsIn = false;
};

// Animates the visible children of its object in, one after the other.
class RowsTransition final : public Component, public IViewTransition {
public:
    void PlayIn() override { Arrive().Forget(); }
    Task<> PlayOut() override { co_return; }

private:
    Task<> Arrive();
};
