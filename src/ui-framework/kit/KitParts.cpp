/*
 * Builds the sliced layers that buttons and capsules consist of, and shares out the width between
 * an icon and its text. A wanted corner reaches a sprite as a border scale, which is that corner
 * divided by the corner in the art. The images catch no touches, so they don't take them from the
 * object they decorate.
 */
#include "ui-framework/kit/KitParts.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

Ref<Image> Kit::AddSliced(SceneObject& parent, Sprite sprite, UIRect::Settings place, float borderScale,
                          Color tint) {
    SceneObject& object = parent.AddChild(sprite.Name());
    object.Add<UIRect>(place);
    return object.Add<Image>({.sprite = sprite,
                              .tint = tint,
                              .fill = SpriteFill::Sliced,
                              .borderScale = borderScale,
                              .catchesTouches = false});
}

Ref<Image> Kit::AddCapsule(SceneObject& parent, UIRect::Settings place, float height, Color tint) {
    // The radius is half the height, which makes the ends half circles: a height of 64 gives 32 /
    // 64 = 0.5. The height is passed separately because a filling `place` doesn't state it.
    return AddSliced(parent, "hud/capsule", place, height / 2 / CapsuleCorner, tint);
}

Kit::ButtonBody Kit::AddButtonBody(SceneObject& parent, float corner, float side) {
    const float scale = corner / ButtonCorner;
    const auto filling = UIRect::Settings::Filling();
    ButtonBody body{};
    // Belongs to the parent and not to the face, so it stays in place when the face moves down.
    body.deep = AddSliced(parent, "hud/button_body", Lower(filling, side), scale);
    body.face = &parent.AddChild("Face");
    body.face->Add<UIRect>(filling);
    body.base = AddSliced(*body.face, "hud/button_body", filling, scale);
    body.upper = AddSliced(*body.face, "hud/button_facet", filling, scale);
    body.lower = AddSliced(*body.face, "hud/button_facet", filling, scale);
    // Mirrors the facet vertically, so one sprite serves both edges.
    body.lower->Object().SetScale({1, -1});
    body.border = AddSliced(*body.face, "hud/button_border", filling, scale);
    return body;
}

UIRect::Settings Kit::Lower(UIRect::Settings place, float by) {
    place.position.y -= by;
    return place;
}

void Kit::LabelWithIcon::LayOut(const Room& above) {
    UIRect::LayOut(above);
    const Room own = GetRoom();
    const auto& icon = *Object().Child(0).Find<UIRect>();
    const auto& text = *Object().Child(1).FindBelow<UIText>(true);
    // A hidden icon takes no width, and the gap vanishes with it, so the text is centred alone.
    const float iconWidth = icon.Object().IsSwitchedOn() ? icon.GetSettings().size.x : 0;
    const float gap = iconWidth * 0.16f;
    const float most = own.size.x - iconWidth - gap;
    const float textWidth = std::min(text.WantedSize().x, most);
    const bool hasText = textWidth > 0;
    // In a width of 300, an icon of 50 and a text of 100 have a gap of 8: the group begins at 71
    // and the text at 129. An empty text drops the gap, which centres the icon.
    const float begin = own.begin.x + (own.size.x - iconWidth - (hasText ? gap + textWidth : 0)) / 2;
    _icon = {{begin, own.begin.y}, {iconWidth, own.size.y}};
    _text = {{begin + iconWidth + gap, own.begin.y}, {textWidth, own.size.y}};
}
