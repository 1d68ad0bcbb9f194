#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"

// Raises an event when a finger goes down and up on the graphics at its object or below it. It yields a
// little under the finger, and looks pale while it can't be used.
class Button final : public Component, public ITouchTarget {
public:
    struct Settings {
        bool isInteractable = true;
        float pressedScale = 0.95f;
        bool fadesWhenOff = true;  // without it, what it shows looks after that
        float restSeconds = 0;     // after it has appeared: such a quick tap means what was there before
    };
    explicit Button(Settings settings) : _settings(settings) {}

    Event<> OnClicked;

    // One that can't be used hears of no finger.
    bool IsInteractable() const { return _settings.isInteractable; }
    void SetInteractable(bool isInteractable) { _settings.isInteractable = isInteractable; }
    // 1: it doesn't yield, since something else answers the finger.
    void SetPressedScale(float scale) { _settings.pressedScale = scale; }
    void SetRestSeconds(float seconds) { _settings.restSeconds = seconds; }
    bool IsPressed() const { return _isPressed; }
    bool FadesWhenOff() const { return _settings.fadesWhenOff; }

    void OnPress(glm::vec2 position) override;
    void OnRelease() override;
    void OnClick() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ScaleTo(float factor, float seconds);

    Settings _settings;
    glm::vec2 _restScale{1.0f};
    float _factor = 1;
    bool _isPressed = false;
    bool _isResting = false;
    double _appearedAt = 0;
    Tween _yielding;
};
