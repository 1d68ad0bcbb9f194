/*
 * Shows a share from 0 to 1 as a capsule filling and builds the objects it needs. The builder
 * hands the filling's rectangle, its three images and its height to the component. SetShown then
 * reshapes the rectangle, directly or at each step of the tween from ShowUpTo.
 */
#include "ui-framework/kit/Bar.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"
#include "ui-framework/kit/KitParts.h"

#include <algorithm>

// The smallest filling is as wide as it is high, to keep its round ends.
void Bar::SetShown(float part) {
    _shown = std::clamp(part, 0.0f, 1.0f);
    // Switched off at 0, where the width below would still be one full height.
    _settings.filling->Object().SetActive(_shown > 0);
    _settings.filling->SetAnchors({0, 0}, {_shown, 1});
    // In a room 400 wide and 40 high, a share of 0.25 gives 100 from the anchors plus 30 here, 130
    // in all; at 1 nothing is added.
    _settings.filling->SetSize({_settings.height * (1 - _shown), 0});
}

void Bar::SetTones(const Tones& tones) {
    _settings.deep->SetTint(tones.deep);
    _settings.base->SetTint(tones.base);
    _settings.light->SetTint(Mix(tones.base, tones.light, 0.75f));
}

Tween Bar::ShowUpTo(float part, float seconds) {
    return Tween::To([this] { return _shown; }, [this](float shown) { SetShown(shown); }, part, seconds)
        .LinkTo(*this);
}

Ref<Bar> Kit::AddBar(SceneObject& parent, UIRect::Settings place, const Tones& tones) {
    // A place 64 high leaves a margin of 8 and a filling of 48.
    const float margin = place.size.y / 8, height = place.size.y - 2 * margin;
    SceneObject& object = parent.AddChild("Bar");
    object.Add<UIRect>(place);
    AddSliced(object, "ui/bar_track", UIRect::Settings::Filling(), place.size.y / 2 / CapsuleCorner);
    SceneObject& room = object.AddChild("Room");
    room.Add<UIRect>(UIRect::Settings::Filling(margin));
    SceneObject& filling = room.AddChild("Filling");
    auto& rect = filling.Add<UIRect>({.anchorMin{0}, .anchorMax{0, 1}, .pivot{0, 0.5f}});
    const auto deep = AddCapsule(filling, UIRect::Settings::Filling(), height, tones.deep);
    const auto base = AddCapsule(filling, {.anchorMin{0, 0.08f}, .anchorMax{1}}, height, tones.base);
    const auto light =
        AddSliced(filling, "ui/bar_light", UIRect::Settings::Filling(), height / 2 / CapsuleCorner);
    Bar& bar =
        object.Add<Bar>({.filling = rect, .deep = deep, .base = base, .light = light, .height = height});
    bar.SetTones(tones);
    return bar;
}
