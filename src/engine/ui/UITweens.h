#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/Color.h"

class OpacityGroup;
class UIGraphic;
class UIRect;

// Tweens of UI components, which end with their component. To move UI, tween its UIRect instead of the
// object, whose position the layout sets. For scale and rotation use the object's tweens in ObjectTweens.h.
Tween MoveTo(UIRect& rect, glm::vec2 position, float seconds);
Tween SizeTo(UIRect& rect, glm::vec2 size, float seconds);
Tween FadeTo(OpacityGroup& group, float opacity, float seconds);
Tween FadeTo(UIGraphic& graphic, float opacity, float seconds);
Tween TintTo(UIGraphic& graphic, Color tint, float seconds);
