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
    float textSize = 0;    // 0: as the button's height wants it
    bool beckons = false;  // breathes while it can be pressed: the one that leads on
};

}  // namespace Kit

// The body of a button: its face goes down under the finger, it loses its colour while it can't be used, and
// it is heard when it is pressed.
class KitButton final : public Component {
public:
    struct Settings {
        Kit::Tones tones;
        float side = 0;  // how far the face stands out
        Ref<UIRect> face;
        Ref<Image> shadow, deep, base, upperFacet, lowerFacet, border;  // those that it has
        Ref<Image> icon;                                                // in the colour of the text
        Ref<UIText> label;
        std::vector<Ref<Component>> lures;  // what draws the eye to it while it can be used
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
