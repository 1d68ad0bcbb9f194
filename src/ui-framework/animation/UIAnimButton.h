#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIGraphic.h"

// Press, pulse and highlight animations of a button, which replace the Button's own press animation. They
// also play while the game is paused.
class UIAnimButton final : public Component, public ITouchTarget {
public:
    struct Press {
        glm::vec2 punch{-0.1f};
        float seconds = 0.15f;
        int vibrato = 1;
        float elasticity = 0.5f;
    };
    struct Pulse {
        float seconds = 0.6f;
        // The scale during the first half of a pulse. The second half plays it backwards.
        AnimationCurve curve{{{0, 1}, {0.5f, 1.1f}}};
    };
    struct Highlight {
        Ref<UIGraphic> target;
        float seconds = 0.15f;
        Ease ease = Ease::OutQuad;
        bool usesColor = true, usesScale = false;
        Color color = White;
        float scale = 1.05f;
    };
    struct Settings {
        bool usePress = true, usePulse = false, useHighlight = false;
        Press press;
        Pulse pulse;
        Highlight highlight;
    };
    explicit UIAnimButton(Settings settings) : _settings(std::move(settings)) {}

    void SetPulseEnabled(bool isEnabled);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPress(glm::vec2 position) override;
    void OnRelease() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void StartPulse();
    void GoOnPulsing();
    void SetHighlighted(bool isHighlighted);

    Settings _settings;
    glm::vec2 _scale{1}, _punchedScale{1};
    Color _color = White;
    Tween _punching, _pulsing, _lighting;
    bool _isPressed = false, _isHighlighted = false;
};
