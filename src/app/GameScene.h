#pragma once

#include "engine/scene/Scene.h"

// Where levels are played.
Scene GameScene();
