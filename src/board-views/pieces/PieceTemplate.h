#pragma once

#include "board-views/themes/BoardSkin.h"
#include "engine/scene/Template.h"

// A piece of cut glass: its view, its motor and its input.
Template PieceTemplate(const BoardSkin& skin);
