#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/ui/UIRect.h"

// A ball as it lies on the board, for a canvas.
SceneObject& AddBallPicture(SceneObject& parent, ElementColor color, UIRect::Settings place);
