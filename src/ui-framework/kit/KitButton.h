#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "ui-framework/kit/Tones.h"

#include <vector>

class AudioManager;
class Button;
class Image;
class UIRect;
class UIText;

namespace Kit {

struct ButtonLook {
    Tones tones = Gold;
    Sprite icon{};         // left of the text
    float textSize = 0;    // 0: derived from the button's height
    bool beckons = false;  // pulses while enabled, for the main action of a screen
    bool rests = false;    // ignores taps at first, for views that open by themselves and under a finger
    bool clicks = false;   // plays the click, for actions that nothing else answers at once
};

}  // namespace Kit

// The look of a button: it moves down while pressed and loses its colour while disabled.
class KitButton final : public Component {
public:
    struct Settings {
        Tones tones;
        float side = 0;  // visible height below the face
        Ref<UIRect> face;
        Ref<Image> shadow, deep, base, upperFacet, lowerFacet, border;  // all optional
        Ref<Image> icon;                                                // in the colour of the text
        Ref<UIText> label;
        std::vector<Ref<Component>> lures;  // attention effects, active only while the button is enabled
        bool clicks = false;
    };
    explicit KitButton(Settings settings) : _settings(std::move(settings)) {}

    UIText& Label() const { return *_settings.label; }
    void ShowIcon(bool isShown);

    void Inject(Resolver& from) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Show();

    Settings _settings;
    AudioManager* _audio = nullptr;
    Ref<Button> _button;
    bool _isPressed = false, _isOn = true;
};
