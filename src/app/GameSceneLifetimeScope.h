#pragma once

class ContainerBuilder;
class GameController;
class LevelSpawner;
class SceneObject;

// Registers the services that live as long as the game scene, some of its components among them. Their order
// is the order in which they start and tick, and in which lists of them are gone through.
void GameSceneLifetimeScope(ContainerBuilder& builder, GameController& gameController,
                            LevelSpawner& levelSpawner, SceneObject& views);
