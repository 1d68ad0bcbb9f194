#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"

// Raises OnClicked when a finger is pressed and released on the graphics of its object or below. It shrinks a
// little while pressed and fades while disabled.
class Button final : public Component, public ITouchTarget {
public:
    struct Settings {
        bool isInteractable = true;
        float pressedScale = 0.92f;
        bool fadesWhenOff = true;  // false: the disabled look is up to its graphics
        float restSeconds = 0;     // ignores presses for this long after it appears
    };
    explicit Button(Settings settings) : _settings(settings) {}

    Event<> OnClicked;

    // A button that isn't interactable gets no touches.
    bool IsInteractable() const { return _settings.isInteractable; }
    void SetInteractable(bool isInteractable) { _settings.isInteractable = isInteractable; }
    // 1 switches the press animation off, for buttons with another one.
    void SetPressedScale(float scale) { _settings.pressedScale = scale; }
    void SetRestSeconds(float seconds) { _settings.restSeconds = seconds; }
    // Ignores presses again, as if it had just appeared.
    void Rest();
    bool IsPressed() const { return _isPressed; }
    bool FadesWhenOff() const { return _settings.fadesWhenOff; }

    void OnPress(glm::vec2 position) override;
    void OnRelease() override;
    void OnClick() override;
    void OnEnable() override { Rest(); }
    void OnDisable() override;

private:
    void ScaleTo(float factor, float seconds, Ease ease);

    Settings _settings;
    glm::vec2 _restScale{1.0f};
    float _factor = 1;
    bool _isPressed = false;
    bool _isResting = false;
    double _appearedAt = 0;
    Tween _scaling;
};
