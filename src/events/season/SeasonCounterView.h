#pragma once

#include <glm/vec2.hpp>

class SceneObject;

// HUD counter of the season tokens collected in the level. Hidden until the first token arrives.
void AddSeasonCounter(SceneObject& header);
// Plays the flight of a token from a screen position in pixels without changing the count.
void PlayStandaloneSeasonRewardFlyout(glm::vec2 from);
