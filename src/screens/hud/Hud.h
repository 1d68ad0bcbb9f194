#pragma once

#include "engine/scene/Ref.h"

class GameController;
class SceneObject;
class UIRect;

// What stands above and below the board while a level is played. The board takes the room between the bars.
struct Hud {
    Ref<UIRect> topBar, bottomBar;
    // Where features put what is theirs.
    Ref<SceneObject> header;    // counted from the safe area's upper edge
    Ref<SceneObject> footer;    // counted from its lower edge
    Ref<SceneObject> boosters;  // above the banner's room
};
// How many coins the player has. Coins that he gets fly there.
void AddCoinCounter(SceneObject& header);
Hud AddHud(SceneObject& scene, GameController& game);
