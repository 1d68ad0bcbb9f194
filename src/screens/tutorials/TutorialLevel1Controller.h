#pragma once

class GameCamera;
class GameController;
class LevelSpawner;
class SceneObject;

// In the first level a hand shows how a piece is dragged, until the player has done it.
void AddFirstLevelTutorial(SceneObject& scene, SceneObject& footer, GameController& game, GameCamera& camera,
                           LevelSpawner& board);
