#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Button;
class Image;
class UIAnimBase;

// A switch between on and off.
class ToggleSwitchView final : public Component {
public:
    struct Settings {
        Ref<Button> button;
        Ref<Image> background;
        Ref<UIAnimBase> change;  // plays on every change
    };
    explicit ToggleSwitchView(Settings settings) : _settings(std::move(settings)) {}

    Event<bool> OnToggleChanged;

    bool IsOn() const { return _isOn; }
    void SetState(bool isOn);
    // Without the animation, and without raising OnToggleChanged.
    void ApplyStateImmediate(bool isOn);

    void OnCreate() override;

private:
    Settings _settings;
    bool _isOn = false;
};
