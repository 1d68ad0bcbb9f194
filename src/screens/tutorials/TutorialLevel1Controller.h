#pragma once

class GameCamera;
class GameController;
class LevelSpawner;
class SceneObject;

// In the first level, an animated hand shows how to drag a piece until the player has done it.
void AddFirstLevelTutorial(SceneObject& scene, SceneObject& footer, GameController& game, GameCamera& camera,
                           LevelSpawner& board);
