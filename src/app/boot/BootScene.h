#pragma once

#include "engine/scene/Scene.h"

// What the player sees while the game starts. The next scene follows by itself.
Scene BootScene(Scene next);
