#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/Color.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/UIText.h"
#include "ui-framework/kit/Bar.h"
#include "ui-framework/kit/KitButton.h"
#include "ui-framework/kit/Tones.h"

#include <string>

class Button;
class SceneObject;
class ToggleSwitchView;

// What all screens are made of, in the game's look. Each function adds a child and gives back what one
// changes later. Texts are terms of the sheet "Localizations"; an empty one is set by its presenter.
namespace Kit {

// Where something lies in the rectangle above. All lengths are canvas units.
UIRect::Settings Middle(glm::vec2 size, glm::vec2 from = glm::vec2(0));
// Its middle, counted down from the upper edge and to the right from the middle.
UIRect::Settings Down(float toMiddle, glm::vec2 size, float aside = 0);
// Its middle, counted from the upper left corner.
UIRect::Settings At(glm::vec2 toMiddle, glm::vec2 size);
// Counted up from the lower edge.
UIRect::Settings Bottom(float up, glm::vec2 size, float aside = 0);
// As wide as the list that it stands in.
UIRect::Settings Row(float height);

struct TextLook {
    float size = 48;
    Color tint = Ink;
    TextAlign align = TextAlign::Centre;
    TextOutline outline{};

    constexpr TextLook In(Color color) const { return {size, color, align, outline}; }
    constexpr TextLook Left() const { return {size, tint, TextAlign::Left, outline}; }
    constexpr TextLook Right() const { return {size, tint, TextAlign::Right, outline}; }
    // White letters with an edge, for pictures and coloured grounds.
    constexpr TextLook Edged(Color edge = Ink) const { return {size, White, align, {edge, 0.1f}}; }
};
inline constexpr TextLook Triumph{.size = 136}, Heading{.size = 104}, Title{.size = 66}, Body{.size = 48},
    Figures{.size = 42}, Least{.size = 32}, Hint{.size = 34, .tint = Quiet};

Ref<UIText> AddText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place);
// Another term for a text that was added with one.
void SetTerm(SceneObject& text, std::string term);
Ref<Image> AddIcon(SceneObject& parent, Sprite sprite, UIRect::Settings place, Color tint = White);
// A plate with round corners that keep their shape.
Ref<Image> AddPlate(SceneObject& parent, UIRect::Settings place, float corner, Color tint = White);
// A white plate with a side and a soft shadow, as wide panels and banners have it.
SceneObject& AddPanel(SceneObject& parent, UIRect::Settings place, float corner = 93, float side = 16,
                      Color ground = PanelWhite);
// Thick glass with round corners. It fills its parent, and its side lies below.
void AddGlassPlate(SceneObject& parent, const Tones& tones, float corner, float side);
// Glass with a text, as titles have it. It fills its parent; `textMargin` is left, top, right and bottom.
void AddTitlePlate(SceneObject& parent, std::string term, TextLook look, const Tones& tones = IronBlue,
                   glm::vec4 textMargin = glm::vec4(20));
// A thick disc of glass. It fills its parent.
void AddGlassDisc(SceneObject& parent, const Tones& tones);
inline void AddGoldDisc(SceneObject& parent) {
    AddGlassDisc(parent, Gold);
}
// A word of advice that points at what lies above it.
SceneObject& AddTip(SceneObject& parent, std::string term, UIRect::Settings place);
// A pale disc behind a picture, with rays for good news. What lies on it comes with it, after its view.
SceneObject& AddDisc(SceneObject& parent, UIRect::Settings place, bool hasRays = true);
// A time with a little clock before it; the countdown sets it by itself.
Ref<UIText> AddClockText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place);
// A dark capsule with white figures: counts, prices, times.
Ref<UIText> AddTag(SceneObject& parent, UIRect::Settings place, float textSize = 32, Color ground = Ink);
// Says that something waits: "!" or a count. Hidden until it is switched on; then it swells, and shakes now
// and then.
SceneObject& AddBadge(SceneObject& parent, UIRect::Settings place, std::string text = "!");
// Behind what one may be proud of.
Ref<Image> AddTurningRays(SceneObject& parent, UIRect::Settings place, Color tint = White);

struct CardLook {
    std::string title;  // a term; without one there is no plate
    glm::vec2 size{900, 800};
    float up = 80;  // its middle, above the screen's
    Color ground = PanelWhite;
};
// The white plate of a popup over a darkened screen. It plays the popup's way in and out, with their sounds.
SceneObject& AddCard(SceneObject& popup, CardLook look);
// A second one, shown in the place of the first.
SceneObject& AddPopupPanel(SceneObject& popup, CardLook look);
// What a popup or a screen without a card dims everything below with.
Ref<Image> AddDim(SceneObject& popup, float opacity = DimOpacity);
// A picture that covers the whole screen, whatever the screen's shape. Its pivot stays at the place that is
// given.
Ref<Image> AddBackground(SceneObject& screen, Sprite picture, UIRect::Settings place = {});
// Plays the way in and out of a view without a card: it fades.
void Fades(SceneObject& view, float seconds = 0.2f);
// A part of a view that arrives a moment after it, and shrinks or grows into its place.
void Follows(SceneObject& part, float fromScale, float delay = 0.06f);
// Something that can be had swells softly as long as it is shown.
void Breathes(SceneObject& part, float most = 1.05f);
// Something light rises and sinks so far, as long as it is shown.
void Hovers(SceneObject& part, float way, float seconds);
// Lets a part of a screen spring up from nothing, or land.
Tween PopUp(SceneObject& part, float seconds = 0.3f, float fromScale = 0);

Ref<Button> AddButton(SceneObject& parent, std::string term, UIRect::Settings place, ButtonLook look = {});
Ref<Button> AddCloseButton(SceneObject& card);
// A round one with a picture, in iron blue on panels and in pearl elsewhere.
Ref<Button> AddRoundButton(SceneObject& parent, Sprite icon, UIRect::Settings place,
                           const Tones& tones = Pearl);
// Any picture or place that one can press. What it shows lies below it.
Ref<Button> AddPressable(SceneObject& parent, UIRect::Settings place);

Ref<ToggleSwitchView> AddToggle(SceneObject& parent, UIRect::Settings place);

// A progress bar; `tones` are those of its filling.
Ref<Bar> AddBar(SceneObject& parent, UIRect::Settings place, const Tones& tones = Gold);

// The pale plate of one thing among several on a panel.
SceneObject& AddRowPlate(SceneObject& parent, UIRect::Settings place);

// A column that can be longer than its place. What is added to it stands in a row below the last, and comes
// in after it when the view opens.
SceneObject& AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap = 24, float margin = 0);
// Lets a list vanish softly at its upper and its lower end, on a ground of this colour.
void AddListFade(SceneObject& parent, const UIRect::Settings& list, float above, float below,
                 Color ground = PanelWhite);

}  // namespace Kit
