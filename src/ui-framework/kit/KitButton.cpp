/*
 * Keeps the layers of a button in line with two states of its Button: pressed and interactable.
 * OnCreate reads whether it is interactable and paints once; OnUpdate compares both states with
 * the stored ones and repaints only after a change. Show alone turns state into colours, position
 * and effects.
 */
#include "ui-framework/kit/KitButton.h"

#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/UIText.h"
#include "sound/AudioManager.h"

constexpr float UpperLight = 0.55f, LowerDeep = 0.28f, BorderLight = 0.6f;
constexpr float PressedWay = 2 / 3.0f, PressedDeep = 0.1f;

void KitButton::Inject(Resolver& from) {
    _audio = from.Find<AudioManager>();
}

void KitButton::OnCreate() {
    _button = Object().Find<Button>();
    _isOn = _button->IsInteractable();
    Listen(_button->OnClicked, [this] {
        if (_settings.clicks && _audio) _audio->PlaySound(AudioType::Button);
    });
    Show();
}

void KitButton::OnUpdate() {
    if (_button->IsPressed() == _isPressed && _button->IsInteractable() == _isOn) return;
    _isPressed = _button->IsPressed();
    _isOn = _button->IsInteractable();
    Show();
}

void KitButton::ShowIcon(bool isShown) {
    // Needs an icon in the settings, while Show skips an icon that is absent.
    _settings.icon->Object().SetActive(isShown);
}

void KitButton::Show() {
    const Tones& tones = _isOn ? _settings.tones : Kit::Off;
    const Color base = Mix(tones.base, tones.deep, _isPressed ? PressedDeep : 0);
    const auto tint = [](const auto& part, Color color) {
        if (part) part->SetTint(color);
    };
    tint(_settings.deep, tones.deep);
    tint(_settings.base, base);
    // The facets and the border are mixed from the base after its darkening, so a press darkens
    // them as well.
    tint(_settings.upperFacet, Mix(base, tones.light, UpperLight));
    tint(_settings.lowerFacet, Mix(base, tones.deep, LowerDeep));
    tint(_settings.border, Mix(base, tones.light, BorderLight));
    tint(_settings.label, tones.text);
    tint(_settings.icon, tones.text);
    if (_settings.shadow) _settings.shadow->Object().SetActive(_isOn);
    for (const auto& lure : _settings.lures) lure->SetEnabled(_isOn);
    // With a side of 12 the face sinks by 8 and 4 units stay visible. A disabled button keeps its
    // face up even under a finger.
    if (_settings.face)
        _settings.face->SetPosition({0, _isPressed && _isOn ? -_settings.side * PressedWay : 0});
}
