#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "ui-framework/navigation/View.h"

class AudioManager;
class OpacityGroup;

// A view that fades in and out.
class FadeTransition final : public Component, public IViewTransition {
public:
    struct Settings {
        Ref<OpacityGroup> group;
        float seconds = 0.2f;
    };
    explicit FadeTransition(Settings settings) : _settings(settings) {}

    // For a view that is there from the first moment.
    void SkipIn() { _skipsIn = true; }

    void PlayIn() override;
    Task<> PlayOut() override;

private:
    Settings _settings;
    bool _skipsIn = false;
};

// A popup fades in while its card grows, and the title lands a moment later. It goes without a flourish.
class CardTransition final : public Component, public IViewTransition {
public:
    struct Settings {
        Ref<OpacityGroup> group;
        Ref<SceneObject> card, title;
    };
    explicit CardTransition(Settings settings) : _settings(settings) {}

    void Inject(Resolver& from) override;
    void PlayIn() override;
    Task<> PlayOut() override;

private:
    Settings _settings;
    AudioManager* _audio = nullptr;
};
