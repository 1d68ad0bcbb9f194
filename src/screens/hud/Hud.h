#pragma once

#include "engine/scene/Ref.h"

class GameController;
class SceneObject;
class UIRect;

// HUD above and below the board, which is fitted between the two bars.
struct Hud {
    Ref<UIRect> topBar, bottomBar;
    // Parents for the HUD elements of features.
    Ref<SceneObject> header;    // anchored to the safe area's upper edge
    Ref<SceneObject> footer;    // anchored to its lower edge
    Ref<SceneObject> boosters;  // above the space for the banner
};
// The player's coins, and the target of flying coins.
void AddCoinCounter(SceneObject& header);
Hud AddHud(SceneObject& scene, GameController& game);
