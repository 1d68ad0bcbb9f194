#pragma once

#include "engine/ui/UIRect.h"

class GameController;
class SceneObject;

// The countdown of levels that have one. It warns in its last ten seconds.
SceneObject& AddLevelTimer(SceneObject& header, UIRect::Settings place, GameController& game);
