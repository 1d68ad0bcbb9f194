/*
 * Flips a stored state on each button click and shows it as a sprite.
 */
#include "ui-framework/kit/ToggleSwitchView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui-framework/animation/UIAnimBase.h"

void ToggleSwitchView::OnCreate() {
    Listen(_settings.button->OnClicked, [this] { SetState(!_isOn); });
}

void ToggleSwitchView::SetState(bool isOn) {
    ApplyStateImmediate(isOn);
    _settings.change->Show();
    // Raised last, so listeners already read the new state from IsOn().
    OnToggleChanged(isOn);
}

void ToggleSwitchView::ApplyStateImmediate(bool isOn) {
    _isOn = isOn;
    _settings.background->SetSprite(isOn ? "ui/toggle_on" : "ui/toggle_off");
}
