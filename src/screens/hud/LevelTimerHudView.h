#pragma once

#include "engine/ui/UIRect.h"

class GameController;
class SceneObject;

// Countdown of timed levels, with a warning in the last ten seconds.
SceneObject& AddLevelTimer(SceneObject& header, UIRect::Settings place, GameController& game);
