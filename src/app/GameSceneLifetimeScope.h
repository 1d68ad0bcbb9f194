#pragma once

class ContainerBuilder;
class GameController;
class LevelSpawner;
class SceneObject;

// Registers the services of the game scene, some of its components among them. They start, tick and appear in
// injected lists in the order of registration.
void GameSceneLifetimeScope(ContainerBuilder& builder, GameController& gameController,
                            LevelSpawner& levelSpawner, SceneObject& views);
