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

void DebugBox::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    SpriteShape shape{.sprite = "hud/button_body",
                      .size = rect.Size(),
                      .artSize = _corner / CornerOfArt,
                      .fill = SpriteFill::Sliced};
    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    list.SetPaint(paint);
    shape.Draw(list, place);
    if (_edge.a <= 0) return;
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
                               .mostSize{most, 0}});
}

SceneObject& DebugKit::AddColumn(SceneObject& parent, float gap, float sideMargin) {
    SceneObject& column = parent.AddChild("Column");
    column.Add<UIList>(
        {.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}, .size{-2 * sideMargin, 0}}, .gap = gap});
    return column;
}

SceneObject& DebugKit::AddRow(SceneObject& parent, float height, float gap) {
    SceneObject& row = parent.AddChild("Row");
    row.Add<UIList>({.rect{.anchorMin{0, 0.5f}, .anchorMax{0, 0.5f}, .pivot{0, 0.5f}, .size{0, height}},
                     .direction = UIList::Direction::Right,
                     .gap = gap});
    return row;
}

SceneObject& DebugKit::AddCard(SceneObject& parent, DebugBox::Settings look, glm::vec2 margin, float gap) {
    SceneObject& card = parent.AddChild("Card");
    card.Add<UIList>({.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .margin = margin.y});
    card.Add<DebugBox>(look);
    return AddColumn(card, gap, margin.x);
}

SceneObject& DebugKit::AddScroll(SceneObject& parent, UIRect::Settings place) {
    SceneObject& window = parent.AddChild("Window");
    window.Add<UIScroll>({.rect = place, .givesAtEnds = false});
    window.Add<Image>({.tint = WithAlpha(White, 0)});
    SceneObject& column = AddColumn(window);
    SceneObject& bar = window.AddChild("Bar");
    bar.Add<UIRect>({.anchorMin{1, 0}, .anchorMax{1, 1}, .pivot{1, 0.5f}, .size{BarWidth, 0}});
    bar.Add<DebugBox>({.fill = WithAlpha(White, 0.3f), .corner = BarWidth / 2}).SetCatchesTouches(false);
    return column;
}

Button& DebugKit::AddButton(SceneObject& parent, std::string text, const ButtonLook& look) {
    SceneObject& object = parent.AddChild(text);
    auto& rect = object.Add<UIRect>({});
    object.Add<DebugBox>(look.box);
    SceneObject& caption = object.AddChild("Caption");
    caption.Add<UIRect>({.anchorMin{0}, .anchorMax{1}, .size = -2.0f * look.margin});
    const glm::vec2 size =
        caption
            .Add<UIText>(
                {.text = std::move(text), .size = look.textSize, .tint = look.tint, .smallestSize = 6})
            .WantedSize() +
        2.0f * look.margin;
    rect.SetSize(size);
    if (look.isWide) {
        rect.SetAnchors({0, 0.5f}, {1, 0.5f});
        rect.SetSize({0, size.y});
    }
    return object.Add<Button>();
}
