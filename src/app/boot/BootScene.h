#pragma once

#include "engine/scene/Scene.h"

// The splash screen during start-up. The next scene follows automatically.
Scene BootScene(Scene next);
