#pragma once

#include "engine/draw/Sprite.h"

class SceneObject;

// HUD counter of the season tokens collected in the level. Hidden until the first token arrives.
void AddSeasonCounter(SceneObject& header);
// A preview of the flight of a token, from a screen position in pixels. Doesn't change the count.
void PlayStandaloneSeasonRewardFlyout(glm::vec2 from, Sprite token);
glm::vec2 GetDebugSeasonFlyStartPosition();
