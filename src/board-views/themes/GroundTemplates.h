#pragma once

#include "engine/scene/Template.h"

// What the board stands on and is made of.
Template TileTemplate();
Template ObstacleTemplate();
// Fills the screen behind the board, whatever the camera shows.
Template BackgroundTemplate();
