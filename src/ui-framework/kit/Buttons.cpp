/*
 * Builds pressable controls from layered images: text buttons, round buttons, invisible press
 * areas and toggles. The text and round buttons stack a face over a deep layer and hand both to
 * KitButton together with their tones, then add Button last and return it to the caller. The close
 * button and the toggle reuse the round button and the press area.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui-framework/animation/UIAnimButton.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/effects/UIShaderFX.h"
#include "ui-framework/kit/KitParts.h"
#include "ui-framework/kit/ToggleSwitchView.h"
#include "ui-framework/kit/ViewTransition.h"

#include <algorithm>

// How long buttons of new popups ignore presses, which were meant for what was there before.
constexpr float RestSeconds = 0.3f;

Ref<Button> Kit::AddButton(SceneObject& parent, std::string term, UIRect::Settings place, ButtonLook look) {
    // The proportions come from this height, so the place must state it in size.y; a height that
    // comes from anchors alone isn't seen here.
    const float height = place.size.y;
    // At a height of 100 the side is 12 and the corner 46; from about 178 on, the corner stays at
    // 82.
    const float side = height * 0.12f, corner = std::min(height * 0.46f, 82.0f);
    // Without a size of its own, text takes 44 on a button 100 high, but 75.6 at 140, where the
    // larger share begins.
    const float textSize = look.textSize > 0 ? look.textSize : height * (height >= 140 ? 0.54f : 0.44f);
    const bool isAd = look.icon == Sprite("hud/icon_ad");

    SceneObject& object = parent.AddChild("Button");
    object.Add<UIRect>(place);
    const auto shadow =
        AddSliced(object, "board/frame_shadow", Lower(UIRect::Settings::Filling(-side), 1.7f * side),
                  corner / FrameCorner, WithAlpha(PanelShadow, 0.25f));
    const ButtonBody body = AddButtonBody(object, corner, side);
    SceneObject* content = body.face;
    Ref<Image> icon;
    const float margin = height * 0.18f;
    if (look.icon) {
        // LabelWithIcon expects the icon as child 0 and the text as child 1, so the icon is added
        // before the text. It takes over the margin, which the text then leaves out.
        content = &body.face->AddChild("Label");
        content->Add<LabelWithIcon>(UIRect::Settings::Filling(margin));
        icon = AddIcon(*content, look.icon, Middle(glm::vec2(textSize * (isAd ? 1.15f : 1.5f))));
    }
    const auto label = AddText(*content, std::move(term), {.size = textSize},
                               UIRect::Settings::Filling(look.icon ? 0 : margin));
    std::vector<Ref<Component>> lures;
    // The shine follows the colour, not a flag: tones with the base of Gold get it. It sits on the
    // image's own object, where UIShaderFX looks for its graphic.
    if (look.tones.base == Gold.base) lures.emplace_back(body.base->Object().Add<UIShineLauncher>());
    if (look.beckons)
        lures.emplace_back(object.Add<UIAnimButton>(
            {.usePulse = true, .pulse{.seconds = 1.2f, .curve{{{0, 1}, {0.5f, 1.05f}}}}}));
    object.Add<KitButton>({.tones = look.tones,
                           .side = side,
                           .face = *body.face->Find<UIRect>(),
                           .shadow = shadow,
                           .deep = body.deep,
                           .base = body.base,
                           .upperFacet = body.upper,
                           .lowerFacet = body.lower,
                           .border = body.border,
                           .icon = icon,
                           .label = label,
                           .lures = std::move(lures),
                           .clicks = look.clicks});
    // The face's base takes the touches, so presses land on the face rather than on the shadow
    // around it.
    body.base->SetCatchesTouches(true);
    return object.Add<Button>({.fadesWhenOff = false, .restSeconds = look.rests ? RestSeconds : 0});
}

Ref<Button> Kit::AddRoundButton(SceneObject& parent, Sprite icon, UIRect::Settings place,
                                const Tones& tones) {
    const float side = place.size.y * 0.086f;
    // HUD icons include a margin.
    const float margin = icon && icon.Name().starts_with("hud/") ? -0.05f : 0.16f;
    SceneObject& object = parent.AddChild("RoundButton");
    object.Add<UIRect>(place);
    const auto filling = UIRect::Settings::Filling();
    const auto deep = AddIcon(object, "hud/capsule", Lower(filling, side));
    SceneObject& face = object.AddChild("Face");
    auto& faceRect = face.Add<UIRect>(filling);
    const auto base = AddIcon(face, "hud/capsule", filling);
    base->SetCatchesTouches(true);
    const auto light = AddIcon(face, "ui/round_light", filling);
    Ref<Image> picture;
    if (icon) picture = AddIcon(face, icon, UIRect::Settings::Filling(place.size.y * margin));
    object.Add<KitButton>({.tones = tones,
                           .side = side,
                           .face = faceRect,
                           .deep = deep,
                           .base = base,
                           .upperFacet = light,
                           .icon = picture});
    return object.Add<Button>({.fadesWhenOff = false});
}

// It may cover the button that opened the popup, so a double tap there must not close the popup again.
Ref<Button> Kit::AddCloseButton(SceneObject& card) {
    constexpr float Size = 104, Inside = 26;
    const auto close = AddRoundButton(
        card, "hud/icon_close",
        {.anchorMin{1, 1}, .anchorMax{1, 1}, .position{-Inside, -Inside}, .size{Size, Size}}, IronBlue);
    close->SetRestSeconds(RestSeconds);
    return close;
}

Ref<Button> Kit::AddPressable(SceneObject& parent, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("Pressable");
    object.Add<UIRect>(place);
    // Invisible, but it gives the button a graphic over its whole rectangle.
    object.Add<Image>({.tint = WithAlpha(White, 0)});
    return object.Add<Button>({.fadesWhenOff = false});
}

Ref<ToggleSwitchView> Kit::AddToggle(SceneObject& parent, UIRect::Settings place) {
    const auto button = AddPressable(parent, place);
    // AddIcon makes the picture ignore touches, so they go to the press area beneath.
    const auto background = AddIcon(button->Object(), "ui/toggle_off", UIRect::Settings::Filling());
    auto& change = background->Object().Add<UITweenPunch>({.anim = WithView, .strength = 0.08f});
    return button->Object().Add<ToggleSwitchView>(
        {.button = button, .background = background, .change = change});
}
