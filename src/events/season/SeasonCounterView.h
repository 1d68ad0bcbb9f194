#pragma once

#include <glm/vec2.hpp>

class SceneObject;

// Counts the season's tokens of a level in its HUD. Each flies there from the ball that a piece has taken;
// before the first one nothing is seen.
void AddSeasonCounter(SceneObject& header);
// One more flies there from a place on the screen, in pixels, and counts for nothing: to look at.
void PlayStandaloneSeasonRewardFlyout(glm::vec2 from);
