#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"

constexpr Color Dimming = Rgb(0x1E2450, 0.6f);
constexpr Color Gold = Rgb(0xFFC634), OnGold = Rgb(0x6A3300);
constexpr float CardWidth = 940;

UIRect::Settings Kit::Top(float down, glm::vec2 size) {
    return {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .pivot{0.5f, 1}, .position{0, -down}, .size = size};
}
UIRect::Settings Kit::Bottom(float up, glm::vec2 size) {
    return {.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .pivot{0.5f, 0}, .position{0, up}, .size = size};
}
UIRect::Settings Kit::Middle(glm::vec2 size, glm::vec2 from) {
    return {.position = from, .size = size};
}
UIRect::Settings Kit::Row(float height) {
    return {.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{0, height}};
}

static float SizeOf(Kit::TextStyle style) {
    switch (style) {
        case Kit::TextStyle::Heading:
            return 104;
        case Kit::TextStyle::Level:
            return 66;
        case Kit::TextStyle::Figures:
            return 42;
        case Kit::TextStyle::Least:
            return 32;
    }
    return 42;
}

Ref<UIText> Kit::AddText(SceneObject& parent, std::string text, TextStyle style, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("Text");
    object.Add<UIRect>(place);
    return object.Add<UIText>({.text = std::move(text), .size = SizeOf(style), .tint = Ink, .wraps = true});
}

Ref<Image> Kit::AddIcon(SceneObject& parent, const char* sprite, UIRect::Settings place) {
    SceneObject& object = parent.AddChild(sprite);
    object.Add<UIRect>(place);
    return object.Add<Image>({.sprite = sprite, .keepsAspect = true, .catchesTouches = false});
}

SceneObject& Kit::AddCard(SceneObject& popup, std::string title, float height) {
    popup.Add<UIRect>(UIRect::Settings::Filling());
    popup.Add<Image>({.tint = Dimming});
    SceneObject& card = popup.AddChild("Card");
    card.Add<UIRect>(Middle({CardWidth, height}));
    card.Add<Image>({.sprite = "hud/button_body", .fill = SpriteFill::Sliced});
    AddText(card, std::move(title), TextStyle::Level, Top(50, {CardWidth - 240, 90}));
    return card;
}

Ref<Button> Kit::AddCloseButton(SceneObject& card) {
    SceneObject& object = card.AddChild("Close");
    object.Add<UIRect>({.anchorMin{1, 1}, .anchorMax{1, 1}, .position{-80, -90}, .size{96, 96}});
    object.Add<Image>({.sprite = "hud/icon_close", .keepsAspect = true});
    return object.Add<Button>();
}

Ref<Button> Kit::AddGoldButton(SceneObject& parent, std::string text, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("GoldButton");
    object.Add<UIRect>(place);
    object.Add<Image>({.sprite = "hud/button_body", .tint = Gold, .fill = SpriteFill::Sliced});
    AddText(object, std::move(text), TextStyle::Figures, UIRect::Settings::Filling(16))->SetTint(OnGold);
    return object.Add<Button>();
}

SceneObject& Kit::AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap) {
    SceneObject& window = parent.AddChild("Window");
    window.Add<UIScroll>(place);
    window.Add<Image>({.sprite = "hud/button_body", .tint = Rgb(0xDEE3F3), .fill = SpriteFill::Sliced});
    SceneObject& list = window.AddChild("List");
    list.Add<UIList>({.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}, .size{-40, 0}},
                      .gap = gap,
                      .margin = 20});
    return list;
}
