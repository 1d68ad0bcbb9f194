#pragma once

#include "engine/core/Tween.h"

class SceneObject;

// Common tweens of an object's local position, scale and rotation. They end with the object.
Tween MoveTo(SceneObject& object, glm::vec2 place, float seconds);
Tween ScaleTo(SceneObject& object, glm::vec2 scale, float seconds);
Tween RotateTo(SceneObject& object, float degrees, float seconds);  // may exceed a full turn
// Adds `scale` to the object's scale and lets it spring back, see Tween::Punch().
Tween PunchBy(SceneObject& object, float scale, float seconds, int vibrato, float elasticity = 1);
