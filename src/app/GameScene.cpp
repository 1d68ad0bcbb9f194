#include "app/GameScene.h"

#include "app/sound/SoundInstaller.h"
#include "board-views/BallShineController.h"
#include "board-views/BoardViewInstaller.h"
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/drag/PieceInputController.h"
#include "core-play/level/GameCamera.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelCodec.h"
#include "engine/core/Task.h"
#include "engine/device/Device.h"
#include "engine/device/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/scene/FrameLoop.h"
#include "framework/FrameworkInstaller.h"
#include "framework/config/RemoteConfigProvider.h"
#include "liveops/LiveOpsInstaller.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "outside/OutsideInstaller.h"
#include "outside/liveops/VantricClient.h"

// Hands over what the backend has sent, once a frame.
class BackendDelivery final {
public:
    explicit BackendDelivery(VantricClient& client)
        : _delivery(FrameLoop::Get().OnDelivery.Subscribe(&client, &VantricClient::Deliver)) {}

private:
    Subscription _delivery;
};

void InstallGame(ContainerBuilder& builder) {
    const auto& dataFolder = Device::Get().DataFolder();
    InstallOutside(builder, dataFolder, Resources::PathOf("remote-config.json"),
                   Resources::ProgramFolder() / "content/GameConfig.bin");
    InstallFramework(builder, dataFolder, &Resources::ReadText);
    InstallLiveOps(builder);
    builder.Add<BackendDelivery>();
    builder.OnBuilt([](Resolver& services) { services.Get<BackendDelivery>(); });
}

// In cells: room for the board's frame and a little beside it.
constexpr float BoardMargin = 0.47f;
constexpr float SecondsBetweenLevels = 0.8f;

// Plays level after level.
class LevelAfterLevel final : public Component {
public:
    struct Settings {
        Ref<GameController> controller;
    };
    explicit LevelAfterLevel(Settings settings) : _controller(std::move(settings.controller)) {}

    void Inject(Resolver& services) override { services.Fill(_config); }

    void OnStart() override {
        Listen(_controller->OnLevelCompleted, [this] { GoOn().Forget(); });
        Begin().Forget();
    }

private:
    Task<> Begin() {
        co_await _config->GetLoadConfigTask();
        _controller->LoadCurrentLevel();
    }

    Task<> GoOn() {
        co_await Seconds(SecondsBetweenLevels, Token());
        _controller->ForceNext();
    }

    Ref<GameController> _controller;
    SharedGameConfigProvider* _config = nullptr;
};

// What the theme shows behind the board.
class Background final : public Component {
public:
    void Inject(Resolver& services) override { services.Fill(_views); }
    void OnCreate() override {
        if (const Template view = _views->TryGetBackgroundPrefab()) Instantiate(view, Object());
    }

private:
    BoardViewBackgroundProvider* _views = nullptr;
};

Scene GameScene() {
    return {
        "Game", [](SceneObject& root, ContainerBuilder& services) {
            InstallSound(services);
            InstallBoardViews(services);
            services.Add<LevelCodecLevelDataDecoder>().As<ILevelDataDecoder>();
            services.AddMade([](Resolver& from) {
                return from.Get<RemoteConfigProviderFactory>().Create<PieceInputConfig>("piece_input_config");
            });

            auto& camera = root.AddChild("Camera").Add<Camera>();
            auto& gameCamera =
                root.AddChild("GameCamera").Add<GameCamera>({.camera = camera, .padding = BoardMargin});
            auto& spawner = root.AddChild("Board").Add<LevelSpawner>();
            auto& controller = root.AddChild("GameController")
                                   .Add<GameController>({.levelSpawner = spawner, .gameCamera = gameCamera});
            controller.Object().Add<LevelAfterLevel>({.controller = controller});
            controller.Object().Add<BallShineController>(
                {.gameController = controller, .levelSpawner = spawner});
        }};
}
