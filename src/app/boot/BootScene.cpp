#include "app/boot/BootScene.h"

#include "app/boot/AppLoadingSceneController.h"
#include "engine/core/Clock.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/device/Device.h"
#include "engine/draw/ArtAtlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "liveops/features/FeaturesModel.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float FadeSeconds = 0.3f;
constexpr int AboveEveryScreen = 1000;
constexpr glm::vec2 BackgroundSize{1080, 2340};
// The progress bar appears after this time, and is full when the game stops waiting for the backend.
constexpr double PatienceSeconds = 1;

// Stays on top of the next scene and fades out there. Both have the same background, so only the picture
// seems to be replaced by the board.
class Splash final : public Component {
public:
    struct Settings {
        Ref<SceneObject> bootScene;
        Ref<Image> picture;
        Ref<Bar> bar;
    };
    explicit Splash(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override { _settings.bar->Object().SetActive(false); }
    void OnStart() override { FadeAfterBoot().Forget(); }
    void OnUpdate() override {
        const double waited = Clock::Get().RealTime() - _beganAt - PatienceSeconds;
        if (waited < 0 || !_settings.bootScene) return;
        _settings.bar->Object().SetActive(true);
        constexpr double longest = AppLoadingSceneController::LongestConnectionSeconds - PatienceSeconds;
        _settings.bar->SetShown(float(waited / longest));
    }

private:
    Task<> FadeAfterBoot() {
        co_await Until([this] { return !_settings.bootScene; }, Token());
        _settings.bar->Object().SetActive(false);
        co_await NextFrame(Token());  // the first frame of a scene is slow, as it draws the art
        const auto show = [picture = _settings.picture](float opacity) { picture->SetOpacity(opacity); };
        co_await Tween::Between(1, 0, FadeSeconds, show).LinkTo(*this).Wait(Token());
        ArtAtlas::Get().KeepPace();
        Object().Destroy();
    }

    Settings _settings;
    double _beganAt = Clock::Get().RealTime();
};

// Backgrounds take longest to draw, so this starts while services are still initialising.
class FirstBackgrounds final : public IAsyncStartable, public Kept {
public:
    FirstBackgrounds(SharedGameConfigProvider& gameConfig, IFeaturesModel& features)
        : _gameConfig(gameConfig), _features(features) {}

    Task<> StartAsync(CancellationToken token) override {
        Prepare("board/background");
        co_await _gameConfig.GetLoadConfigTask().Wait(token);
        if (IsLobbyOpen(_features)) Prepare("saga/background");
    }

private:
    static void Prepare(const char* background) {
        const glm::vec2 fit = Device::Get().ScreenSize() / BackgroundSize;
        ArtAtlas::Get().Prepare(background, std::max(fit.x, fit.y));
    }

    SharedGameConfigProvider& _gameConfig;
    IFeaturesModel& _features;
};

static void AddSplash(SceneObject& bootScene) {
    SceneObject& splash = Scenes::Get().Lasting().AddChild("Splash");
    splash.Add<Canvas>({.order = AboveEveryScreen});
    const auto picture = Kit::AddBackground(splash, "app/splash");
    picture->SetCatchesTouches(false);
    const auto bar = Kit::AddBar(splash, Kit::Middle({600, 48}, {0, -270}));
    splash.Add<Splash>({.bootScene = bootScene, .picture = picture, .bar = bar});
}

Scene BootScene(Scene next) {
    return {"Boot", [next = std::move(next)](SceneObject& root, ContainerBuilder& services) {
                services.Add<FirstBackgrounds>();
                services.Add<AppLoadingSceneController>(next);
                AddSplash(root);
            }};
}
