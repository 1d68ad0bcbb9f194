/*
 * Builds the object tree of the game scene and then registers its services. The parts are made in
 * the order in which they need each other: the drawing camera goes into the game camera, that one
 * and the spawner go into the controller, and the controller goes into the HUD. The HUD's header
 * and footer then take the season counter, the missions button and the tutorial.
 */
#include "app/GameScene.h"

#include "app/GameSceneLifetimeScope.h"
#include "boosters/BoosterViews.h"
#include "core-play/level/BallShineController.h"
#include "core-play/level/BoardBackground.h"
#include "core-play/level/GameCamera.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "engine/draw/Camera.h"
#include "events/collect/CollectEventViews.h"
#include "events/missions/DailyMissionsViews.h"
#include "events/season/SeasonCounterView.h"
#include "screens/hud/Hud.h"
#include "screens/tutorials/TutorialLevel1Controller.h"
#include "sound/BackgroundMusicController.h"

// In cells: space for the board's frame and a small gap.
constexpr float BoardMargin = 0.47f;
constexpr Color Sky = Rgb(0xD6DBF9);  // where the background doesn't reach
constexpr float MusicVolume = 0.3f;   // quieter than the sound of swallowed balls

Scene GameScene() {
    return {"Game", [](SceneObject& root, ContainerBuilder& services) {
                auto& camera = root.AddChild("Camera").Add<Camera>({.background = Sky});
                root.AddChild("Background").Add<BoardBackground>();
                root.AddChild("Music").Add<BackgroundMusicController>({.volume = MusicVolume});
                auto& spawner = root.AddChild("Board").Add<LevelSpawner>();
                SceneObject& game = root.AddChild("GameController");
                auto& gameCamera = game.Add<GameCamera>({.camera = camera, .padding = BoardMargin});
                auto& controller =
                    game.Add<GameController>({.levelSpawner = spawner, .gameCamera = gameCamera});
                const Hud hud = AddHud(root, controller);
                // The controller needs the game camera and the HUD needs the controller, so the
                // camera is made before the bars exist and learns of them only here.
                gameCamera.SetBars(hud.topBar, hud.bottomBar);
                AddSeasonCounter(*hud.header);
                AddBoosters(hud);
                AddDailyMissionsButton(*hud.header);
                AddDailyMissionsToasts(root);
                AddCollectedGemCounts(root);
                AddFirstLevelTutorial(root, *hud.footer, controller, gameCamera, spawner);
                controller.Object().Add<BallShineController>(
                    {.gameController = controller, .levelSpawner = spawner});

                // This comes last, as the container is handed the finished controller and spawner
                // instead of making them. The new Views object becomes the root of the navigation
                // layers.
                GameSceneLifetimeScope(services, controller, spawner, root.AddChild("Views"));
            }};
}
