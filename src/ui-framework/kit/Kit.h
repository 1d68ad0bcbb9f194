#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/UIText.h"

#include <string>

class Button;
class Image;

// What all screens are made of, in the game's look. Each adds a child and gives back what one changes later.
namespace Kit {

inline constexpr Color Ink = Rgb(0x3A4189);

// Where something lies in the rectangle above, counted from one of its edges.
UIRect::Settings Top(float down, glm::vec2 size);
UIRect::Settings Bottom(float up, glm::vec2 size);
UIRect::Settings Middle(glm::vec2 size, glm::vec2 from = glm::vec2(0));
// As wide as a list, and this high.
UIRect::Settings Row(float height);

enum class TextStyle { Heading, Level, Figures, Least };
Ref<UIText> AddText(SceneObject& parent, std::string text, TextStyle style, UIRect::Settings place);
Ref<Image> AddIcon(SceneObject& parent, const char* sprite, UIRect::Settings place);

// The white plate of a popup over a darkened screen.
SceneObject& AddCard(SceneObject& popup, std::string title, float height);
Ref<Button> AddCloseButton(SceneObject& card);
Ref<Button> AddGoldButton(SceneObject& parent, std::string text, UIRect::Settings place);
// A column that can be longer than its place. What is added to it stands in a row below the last.
SceneObject& AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap);

}  // namespace Kit
