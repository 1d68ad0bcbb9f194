#pragma once

#include "board-views/themes/BoardSkin.h"
#include "engine/scene/Template.h"

Template TileTemplate(const BoardSkin& skin);
Template ObstacleTemplate(const BoardSkin& skin);
// Fills the screen behind the board, whatever the camera shows.
Template BackgroundTemplate(const BoardSkin& skin);
// The same for the home screen, on its canvas.
Template HomeBackgroundTemplate(const BoardSkin& skin);
Template MapTemplate(const BoardSkin& skin);
