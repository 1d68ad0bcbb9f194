/*
 * Builds plates, panels, discs and tips by adding sliced images, icons and text to a parent.
 * Layers go in from back to front: shadow, then the lowered side, then the face, so the order of
 * the calls matters. Corners, sides and margins come from the size settings of a rectangle or from
 * the caller, and colours mostly from one Tones value.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/KitParts.h"

Ref<Image> Kit::AddPlate(SceneObject& parent, UIRect::Settings place, float corner, Color tint) {
    // The sprite is scaled until its corner has the asked radius: a corner equal to ButtonCorner
    // gives 1, half of it 0.5.
    return AddSliced(parent, "hud/button_body", place, corner / ButtonCorner, tint);
}

SceneObject& Kit::AddRowPlate(SceneObject& parent, UIRect::Settings place) {
    SceneObject& row = parent.AddChild("Row");
    row.Add<UIRect>(place);
    AddPlate(row, UIRect::Settings::Filling(), 44, RowPlate);
    return row;
}

SceneObject& Kit::AddPanel(SceneObject& parent, UIRect::Settings place, float corner, float side,
                           Color ground) {
    SceneObject& panel = parent.AddChild("Panel");
    panel.Add<UIRect>(place);
    const float scale = corner / FrameCorner;
    const auto filling = UIRect::Settings::Filling();
    // The negative margin lets the shadow stick out. With a side of 10 it reaches 21 past each
    // edge and sinks by 19, so 2 show above the panel and 40 below.
    AddSliced(panel, "board/frame_shadow", Lower(UIRect::Settings::Filling(-2.1f * side), 1.9f * side), scale,
              PanelShadow);
    AddSliced(panel, "board/frame", Lower(filling, side), scale, PanelSide);
    AddSliced(panel, "board/frame", filling, scale, ground)->SetCatchesTouches(true);
    return panel;
}

void Kit::AddGlassPlate(SceneObject& parent, const Tones& tones, float corner, float side) {
    const ButtonBody body = AddButtonBody(parent, corner, side);
    body.deep->SetTint(tones.deep);
    body.base->SetTint(tones.base);
    // The share counts towards the second colour: 0 would leave the base, 1 would give the full
    // light.
    body.upper->SetTint(Mix(tones.base, tones.light, 0.55f));
    body.lower->SetTint(Mix(tones.base, tones.deep, 0.35f));
    body.border->SetTint(Mix(tones.base, tones.light, 0.6f));
}

void Kit::AddTitlePlate(SceneObject& parent, std::string term, TextLook look, const Tones& tones,
                        glm::vec4 textMargin) {
    // This is the height only if the parent has a UIRect that isn't stretched vertically;
    // otherwise size.y is relative to the anchors. A height of 160 gives a corner of 75.2 and a
    // side of 20.
    const float height = parent.Find<UIRect>()->GetSettings().size.y;
    AddGlassPlate(parent, tones, height * 0.47f, height * 0.125f);
    AddIcon(parent, "ui/plate_sheen",
            {.anchorMin{0, 0.5f},
             .anchorMax{0, 0.5f},
             .pivot{0, 0.5f},
             .position{height * 0.258f, 0},
             .size{2 * height, height}},
            WithAlpha(tones.light, 0.3f));
    // The margins are left, top, right and bottom. For 40, 10, 20, 10 the text is 60 narrower and
    // 20 lower than the parent, and its centre moves 10 to the right.
    AddText(parent, std::move(term), look,
            {.anchorMin{0},
             .anchorMax{1},
             .position = glm::vec2(textMargin.x - textMargin.z, textMargin.w - textMargin.y) / 2.0f,
             .size{-textMargin.x - textMargin.z, -textMargin.y - textMargin.w}});
}

void Kit::AddGlassDisc(SceneObject& parent, const Tones& tones) {
    const float size = parent.Find<UIRect>()->GetSettings().size.y;
    const auto filling = UIRect::Settings::Filling();
    AddIcon(parent, "hud/capsule", Lower(filling, size * 0.055f), tones.deep);
    AddIcon(parent, "hud/capsule", filling, tones.base);
    AddIcon(parent, "ui/round_light", filling, tones.light);
}

SceneObject& Kit::AddTip(SceneObject& parent, std::string term, UIRect::Settings place) {
    SceneObject& tip = parent.AddChild("Tip");
    tip.Add<UIRect>(place);
    // The arrow spans from 4 below the top edge of the tip to 40 above it. The plate added next
    // covers the overlap, so no gap shows.
    AddIcon(tip, "ui/tip_arrow", {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .position{0, 18}, .size{96, 44}})
        ->Object()
        .SetScale({1, -1});
    AddPlate(tip, UIRect::Settings::Filling(), place.size.y * 0.42f, PanelWhite);
    AddText(tip, std::move(term), Figures, UIRect::Settings::Filling(16));
    return tip;
}
