#pragma once

class SceneObject;

// Counts the season's tokens of a level in its HUD. Each flies there from the ball that a piece has taken;
// before the first one nothing is seen.
void AddSeasonCounter(SceneObject& header);
