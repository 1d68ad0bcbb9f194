#pragma once

#include "board-views/themes/BoardSkin.h"
#include "engine/scene/Template.h"

// A piece with its view and its motor.
Template PieceTemplate(const BoardSkin& skin);
