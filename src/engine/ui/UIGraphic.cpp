/*
 * By default, a graphic is drawn as large as its rectangle.
 */
#include "engine/ui/UIGraphic.h"

#include "engine/ui/UIRect.h"

glm::vec2 UIGraphic::DrawnSize(const UIRect& rect) const {
    return rect.Size();
}
