#pragma once

#include "engine/scene/Scene.h"

// A small scene to try the engine by hand: a piece to drag through a maze, until the game has a scene of its
// own.
Scene Demonstration();
