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

// Building blocks of all screens, in the game's style. Each function adds a child and returns the part that
// callers may change later. Texts are terms of the sheet "Localizations"; presenters set empty ones.
namespace Kit {

// --- Places.cpp: places within the parent rectangle. All lengths are in canvas units.

UIRect::Settings Middle(glm::vec2 size, glm::vec2 from = glm::vec2(0));
// `toMiddle` is the distance of the centre from the upper edge, `aside` its offset to the right.
UIRect::Settings Down(float toMiddle, glm::vec2 size, float aside = 0);
// `toMiddle` is the centre, measured from the upper left corner.
UIRect::Settings At(glm::vec2 toMiddle, glm::vec2 size);
// `up` is the distance between the lower edges.
UIRect::Settings Bottom(float up, glm::vec2 size, float aside = 0);
// As wide as the list that contains it.
UIRect::Settings Row(float height);

// --- Labels.cpp: texts, icons, tags and badges

struct TextLook {
    float size = 48;
    Color tint = Ink;
    TextAlign align = TextAlign::Centre;
    TextOutline outline{};

    constexpr TextLook In(Color color) const { return {size, color, align, outline}; }
    constexpr TextLook Left() const { return {size, tint, TextAlign::Left, outline}; }
    constexpr TextLook Right() const { return {size, tint, TextAlign::Right, outline}; }
    // White letters with an outline, for pictures and coloured backgrounds.
    constexpr TextLook Edged(Color edge = Ink) const { return {size, White, align, {edge, 0.1f}}; }
};
inline constexpr TextLook Triumph{.size = 136}, Heading{.size = 104}, Title{.size = 66}, Body{.size = 48},
    Figures{.size = 42}, Least{.size = 32}, Hint{.size = 34, .tint = Quiet};

Ref<UIText> AddText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place);
// Changes the term of a text that was added with one.
void SetTerm(SceneObject& text, std::string term);
Ref<Image> AddIcon(SceneObject& parent, Sprite sprite, UIRect::Settings place, Color tint = White);
// A clock icon with a time, for example of a TimerView.
Ref<UIText> AddClockText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place);
// A dark capsule with white figures: counts, prices, times.
Ref<UIText> AddTag(SceneObject& parent, UIRect::Settings place, float textSize = 32, Color ground = Ink);
// A notification badge with "!" or a count. It starts inactive, and is animated while it is active.
SceneObject& AddBadge(SceneObject& parent, UIRect::Settings place, std::string text = "!");

// --- Plates.cpp: what lies below texts and icons

// A plate with rounded corners that don't stretch.
Ref<Image> AddPlate(SceneObject& parent, UIRect::Settings place, float corner, Color tint = White);
// The pale plate of a single item on a panel.
SceneObject& AddRowPlate(SceneObject& parent, UIRect::Settings place);
// A white plate with a visible side and a soft shadow, for wide panels and banners.
SceneObject& AddPanel(SceneObject& parent, UIRect::Settings place, float corner = 93, float side = 16,
                      Color ground = PanelWhite);
// A thick glass plate with rounded corners. Fills its parent; its visible side extends below it.
void AddGlassPlate(SceneObject& parent, const Tones& tones, float corner, float side);
// A glass plate with a text, for titles. Fills its parent; `textMargin` is left, top, right and bottom.
void AddTitlePlate(SceneObject& parent, std::string term, TextLook look, const Tones& tones = IronBlue,
                   glm::vec4 textMargin = glm::vec4(20));
// A thick glass disc. Fills its parent.
void AddGlassDisc(SceneObject& parent, const Tones& tones);
inline void AddGoldDisc(SceneObject& parent) {
    AddGlassDisc(parent, Gold);
}
// A hint with an arrow that points upwards.
SceneObject& AddTip(SceneObject& parent, std::string term, UIRect::Settings place);

// --- Cards.cpp: the panels of popups

struct CardLook {
    std::string title;  // a term; if empty, there is no title plate
    glm::vec2 size{900, 800};
    float up = 80;  // offset of its centre above the screen's
    Color ground = PanelWhite;
    bool isHeard = false;  // plays the sounds of opening and closing
};
// The white panel of a popup over a dimmed screen. Includes the popup's transitions.
SceneObject& AddCard(SceneObject& popup, CardLook look);
// Another panel of the same popup, to be shown instead of the first.
SceneObject& AddPopupPanel(SceneObject& popup, CardLook look);

// --- Backgrounds.cpp: what lies behind a screen, a popup or a reward

// A picture that covers the whole screen at any aspect ratio. It stays as close to `place` as that allows.
Ref<Image> AddBackground(SceneObject& screen, Sprite picture, UIRect::Settings place = {});
// Dims everything below a popup or a screen without a card.
Ref<Image> AddDim(SceneObject& popup, float opacity = DimOpacity);
// For the background of rewards and achievements.
Ref<Image> AddTurningRays(SceneObject& parent, UIRect::Settings place, Color tint = White);
// A pale disc behind a picture, optionally with rays. It appears shortly after its view, with its children.
SceneObject& AddDisc(SceneObject& parent, UIRect::Settings place, bool hasRays = true);

// --- Buttons.cpp

Ref<Button> AddButton(SceneObject& parent, std::string term, UIRect::Settings place, ButtonLook look = {});
// A round button with an icon: iron blue on panels, pearl elsewhere.
Ref<Button> AddRoundButton(SceneObject& parent, Sprite icon, UIRect::Settings place,
                           const Tones& tones = Pearl);
Ref<Button> AddCloseButton(SceneObject& card);
// An invisible button of any size. Its visuals are added as children.
Ref<Button> AddPressable(SceneObject& parent, UIRect::Settings place);
Ref<ToggleSwitchView> AddToggle(SceneObject& parent, UIRect::Settings place);

// --- Bar.cpp

// A progress bar; `tones` are those of its filling.
Ref<Bar> AddBar(SceneObject& parent, UIRect::Settings place, const Tones& tones = Gold);

// --- Lists.cpp

// A vertical list that scrolls. Its children lie below each other and appear one by one as the view opens.
// `margins` are above the first and below the last one.
SceneObject& AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap = 24,
                              glm::vec2 margins = {});
// Fades a list out at its upper and lower edge. `ground` is the colour behind the list. The list needs
// margins of the same height, or its first and last child never come out of the fade.
void AddListFade(SceneObject& parent, const UIRect::Settings& list, float above, float below,
                 Color ground = PanelWhite);

// --- Motion.cpp: how views and their parts appear and draw attention

// Fades a view without a card in and out.
void Fades(SceneObject& view, float seconds = 0.2f);
// Scales a part of a view into place, shortly after the view appears.
void Follows(SceneObject& part, float fromScale, float delay = 0.06f);
// Pulses gently while active, to show that something is available.
void Breathes(SceneObject& part, float most = 1.05f);
// Floats up and down by `way` while active.
void Hovers(SceneObject& part, float way, float seconds);
// Scales a part of a screen up from nothing, or down into place.
Tween PopUp(SceneObject& part, float seconds = 0.3f, float fromScale = 0);

}  // namespace Kit
