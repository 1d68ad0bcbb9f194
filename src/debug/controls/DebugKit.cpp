/*
 * Assembles the scene objects that the debug controls consist of. The helpers add a child to the
 * given parent, attach its components and return the part that the caller fills or changes next.
 * For cards and scroll views that is the inner column or row, so the outer object is reached
 * through Parent(). Labels and buttons share one structure, a box whose first child is the
 * caption, and SetText() depends on it.
 */
#include "debug/controls/DebugKit.h"

#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"

constexpr float CornerOfArt = 44;
constexpr float BarWidth = 6;
constexpr glm::vec2 ArrowSize{13, 7};

void DebugBox::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    // The sliced art is scaled so that its corners match the wanted radius: the default of 7 gives
    // 7 / 44, about 0.16.
    SpriteShape shape{.sprite = "hud/button_body",
                      .size = rect.Size(),
                      .artSize = _corner / CornerOfArt,
                      .fill = SpriteFill::Sliced};
    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    list.SetPaint(paint);
    shape.Draw(list, place);
    // Without alpha there is no border to see, which saves the second draw.
    if (_edge.a <= 0) return;
    // The border keeps the rest of the paint but replaces the tint, so the colour of the fill
    // doesn't affect it.
    Paint edge = paint;
    edge.tint = _edge;
    list.SetPaint(edge);
    shape.sprite = "hud/button_border";
    shape.Draw(list, place);
}

UIText& DebugKit::AddText(SceneObject& parent, std::string text, float size, Color tint,
                          UIRect::Settings place, float most) {
    SceneObject& object = parent.AddChild("Text");
    object.Add<UIRect>(place);
    return object.Add<UIText>({.text = std::move(text),
                               .size = size,
                               .tint = tint,
                               .align = TextAlign::Left,
                               .smallestSize = size / 2,
                               .maxSize{most, 0}});
}

SceneObject& DebugKit::AddColumn(SceneObject& parent, float gap, float sideMargin, float margin) {
    SceneObject& column = parent.AddChild("Column");
    // The anchors span the parent's width and the size is added to that, so a side margin of 10
    // makes the column 20 narrower.
    column.Add<UIList>({.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}, .size{-2 * sideMargin, 0}},
                        .gap = gap,
                        .margins = glm::vec2(margin)});
    return column;
}

SceneObject& DebugKit::AddRow(SceneObject& parent, float height, float gap) {
    SceneObject& row = parent.AddChild("Row");
    row.Add<UIList>({.rect{.anchorMin{0, 0.5f}, .anchorMax{0, 0.5f}, .pivot{0, 0.5f}, .size{0, height}},
                     .direction = UIList::Direction::Right,
                     .gap = gap});
    return row;
}

// The margin is split: its y goes to the outer list and its x narrows the inner column. The box
// itself is the parent of the returned column.
SceneObject& DebugKit::AddCard(SceneObject& parent, DebugBox::Settings look, glm::vec2 margin, float gap) {
    SceneObject& card = parent.AddChild("Card");
    card.Add<UIList>(
        {.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .margins = glm::vec2(margin.y)});
    card.Add<DebugBox>(look);
    return AddColumn(card, gap, margin.x);
}

// The contents have to become its first child.
static SceneObject& AddWindow(SceneObject& parent, UIRect::Settings place, bool isSideways) {
    SceneObject& window = parent.AddChild("Window");
    window.Add<UIScroll>({.rect = place, .isSideways = isSideways, .givesAtEnds = false});
    // Invisible, but covers the whole window, so that touches between the contents have something
    // to land on.
    window.Add<Image>({.tint = WithAlpha(White, 0)});
    SceneObject& bar = window.AddChild("Bar");
    const UIRect::Settings right{.anchorMin{1, 0}, .anchorMax{1, 1}, .pivot{1, 0.5f}, .size{BarWidth, 0}};
    const UIRect::Settings below{.anchorMin{0}, .anchorMax{1, 0}, .pivot{0.5f, 0}, .size{0, BarWidth / 2}};
    bar.Add<UIRect>(isSideways ? below : right);
    bar.Add<DebugBox>({.fill = WithAlpha(White, 0.3f), .corner = BarWidth / 2}).SetCatchesTouches(false);
    return window;
}

SceneObject& DebugKit::AddScroll(SceneObject& parent, UIRect::Settings place, float gap, float margin) {
    SceneObject& column = AddColumn(AddWindow(parent, place, false), gap, 0, margin);
    // AddWindow() has already added the bar, so the column starts out as the second child.
    // KeyboardAvoidance also expects the contents at Child(0).
    column.MoveToFirst();
    return column;
}

SceneObject& DebugKit::AddSidewaysScroll(SceneObject& parent, UIRect::Settings place, float gap) {
    // The row takes its height from the size in `place`, which therefore has to be a real height
    // and not an inset relative to the anchors.
    SceneObject& row = AddRow(AddWindow(parent, place, true), place.size.y, gap);
    row.MoveToFirst();
    return row;
}

SceneObject& DebugKit::AddLabel(SceneObject& parent, std::string text, const LabelLook& look) {
    SceneObject& label = parent.AddChild("Label");
    label.Add<UIRect>(look.isWide ? Across() : UIRect::Settings());
    label.Add<DebugBox>(look.box);
    SceneObject& caption = label.AddChild("Text");
    // Stretched over the label and reduced by the margin on both sides: {12, 8} gives a size of
    // {-24, -16}. SetText() reads the margins back from here.
    caption.Add<UIRect>({.anchorMin{0}, .anchorMax{1}, .size = -2.0f * look.margin});
    caption.Add<UIText>({.size = look.textSize, .tint = look.tint, .smallestSize = look.textSize / 2});
    SetText(label, std::move(text));
    return label;
}

void DebugKit::SetText(SceneObject& label, std::string text) {
    auto& rect = *label.Find<UIRect>();
    const SceneObject& caption = label.Child(0);
    auto& shown = *caption.Find<UIText>();
    shown.SetText(std::move(text));
    // Subtracting the caption's negative size enlarges the box: a text of 50 by 16 with the
    // default margins needs 74 by 32.
    const glm::vec2 size =
        shown.WantedSize() - caption.Find<UIRect>()->GetSettings().size;  // adds the margins
    // The look isn't stored, so a wide label is recognised by its anchors. Its width of 0 then
    // means exactly the width of the parent.
    const bool isWide = rect.GetSettings().anchorMin != rect.GetSettings().anchorMax;
    rect.SetSize({isWide ? 0 : size.x, size.y});
}

Button& DebugKit::AddButton(SceneObject& parent, std::string text, std::function<void()> onClick,
                            const LabelLook& look) {
    auto& button = AddLabel(parent, std::move(text), look).Add<Button>();
    // The subscription isn't tied to any component, unlike those made with Listen(). Whatever
    // onClick captures has to live as long as the button can be clicked.
    button.OnClicked.Subscribe(std::move(onClick)).KeepForever();
    return button;
}

SceneObject& DebugKit::AddArrow(SceneObject& parent, UIRect::Settings place, float degrees) {
    // Replaces any size the caller has put into `place`.
    place.size = ArrowSize;
    SceneObject& arrow = parent.AddChild("Arrow");
    arrow.Add<UIRect>(place);
    arrow.Add<Image>({.sprite = "ui/tip_arrow", .catchesTouches = false});
    arrow.SetRotation(degrees);
    return arrow;
}

std::string DebugKit::PrettyPrintJson(const JsonValue& json) {
    // Indents by two spaces and leaves non-ASCII letters as they are. Invalid UTF-8 becomes the
    // replacement character; the default handler would throw.
    return json.dump(2, ' ', false, JsonValue::error_handler_t::replace);
}
