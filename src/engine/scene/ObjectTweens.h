#pragma once

#include "engine/core/Tween.h"

class SceneObject;

// The tweens that are wanted most: an object comes to another place, size or turn below its parent. They end
// with the object.
Tween MoveTo(SceneObject& object, glm::vec2 place, float seconds);
Tween ScaleTo(SceneObject& object, glm::vec2 scale, float seconds);
Tween RotateTo(SceneObject& object, float degrees, float seconds);  // also beyond a full turn
// It grows by so much, or shrinks, and springs back; the rest as in Tween::Punch.
Tween PunchBy(SceneObject& object, float scale, float seconds, int vibrato, float elasticity = 1);
