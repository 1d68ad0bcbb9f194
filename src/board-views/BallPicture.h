#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/ui/UIRect.h"

// A ball with the look it has on the board, as part of a canvas.
SceneObject& AddBallPicture(SceneObject& parent, ElementColor color, UIRect::Settings place);
