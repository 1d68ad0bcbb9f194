#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/Color.h"

class OpacityGroup;
class UIGraphic;
class UIRect;

// What screens animate: rectangles, groups and graphics, and never the objects below them, which the layout
// places. Scale and rotation are the object's own: ScaleTo and RotateTo in ObjectTweens.h. All end with their
// component.
Tween MoveTo(UIRect& rect, glm::vec2 position, float seconds);
Tween SizeTo(UIRect& rect, glm::vec2 size, float seconds);
Tween FadeTo(OpacityGroup& group, float opacity, float seconds);
Tween FadeTo(UIGraphic& graphic, float opacity, float seconds);
Tween TintTo(UIGraphic& graphic, Color tint, float seconds);
