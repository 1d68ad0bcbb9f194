#pragma once

#include "ui-framework/kit/Kit.h"

// What several of the kit's files build with. Nothing else includes this.
namespace Kit {

// Corner sizes of the sliced sprites, in units of art.
inline constexpr float FrameCorner = 60, ButtonCorner = 44, CapsuleCorner = 64;
inline constexpr Color PanelShadow = Rgb(0x1B1F55, 0.45f);

Ref<Image> AddSliced(SceneObject& parent, Sprite sprite, UIRect::Settings place, float borderScale,
                     Color tint = White);
Ref<Image> AddCapsule(SceneObject& parent, UIRect::Settings place, float height, Color tint);

// The layers of a button's body, from bottom to top.
struct ButtonBody {
    SceneObject* face;
    Ref<Image> deep, base, upper, lower, border;
};
ButtonBody AddButtonBody(SceneObject& parent, float corner, float side);

// The same rectangle, moved down.
UIRect::Settings Lower(UIRect::Settings place, float by);

// Centres an icon and the text after it, its two children, as one group.
class LabelWithIcon final : public UIRect {
public:
    explicit LabelWithIcon(Settings settings) : UIRect(settings) {}
    void LayOut(const Room& above) override;
    Room RoomFor(int child) const override { return child == 0 ? _icon : _text; }

private:
    Room _icon{}, _text{};
};

}  // namespace Kit
