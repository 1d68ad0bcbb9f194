/*
 * Shows the remaining level time as minutes and seconds, turns it red near the end and lets it
 * bounce with each second of the last minute. Events from the game and the config decide whether
 * the timer is visible, and the update then follows the clock, changing the text only when the
 * whole second changes. The component lives on the header, so it stays active while the timer
 * object it controls is switched off.
 */
#include "screens/hud/LevelTimerHudView.h"

#include "core-play/level/GameController.h"
#include "core-play/level/GameplayConfigService.h"
#include "engine/container/Resolver.h"
#include "engine/core/ClampedCount.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

#include <cmath>

constexpr Color WarningColor = Rgb(0xFF5C5C);
constexpr int WarningSeconds = 10;
constexpr int BounceBelowSeconds = 60, BounceSwings = 27;  // swings per second
constexpr float BouncePunch = 0.14f, BounceSeconds = 0.22f, BounceElasticity = 0.55f;

namespace {

class LevelTimerHudView final : public Component {
public:
    struct Settings {
        Ref<GameController> game;
        Ref<SceneObject> root;
        Ref<UIText> time;
        Ref<Image> icon;
    };
    explicit LevelTimerHudView(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override { from.Fill(_config); }
    void OnCreate() override {
        Listen(_settings.game->OnLevelLoaded, [this](int) { Refresh(); });
        Listen(_settings.game->OnLevelTimerStarted, &LevelTimerHudView::Refresh);
        Listen(_config->OnGameplayConfigChanged, &LevelTimerHudView::Refresh);
        Refresh();
    }
    void OnUpdate() override {
        if (!_settings.root->IsSwitchedOn()) return;
        // Rounded up, so 9.2 s left still shows as 00:10, and 00:00 appears only when no time is
        // left.
        const int seconds = ClampedCount(std::ceil(_settings.game->LevelTimerRemainingSeconds()));
        if (seconds != _shownSeconds) Show(seconds);
        // Red starts at 00:09. A timer that is armed but not yet counting stays white, however
        // short it is.
        const bool isWarning = _settings.game->IsLevelTimerCounting() && seconds < WarningSeconds;
        _settings.time->SetTint(isWarning ? WarningColor : White);
        _settings.icon->SetTint(isWarning ? WarningColor : White);
    }

private:
    void Refresh() {
        // Matches no real time, so the next update redraws the text. It also tells Show that this
        // is the first display, which must not bounce.
        _shownSeconds = -1;
        _settings.root->SetActive(_config->IsLevelTimerModeEnabled() && _settings.game->IsLevelTimerArmed());
    }
    void Show(int seconds) {
        // The first bounce comes with the change to 00:59.
        if (_shownSeconds >= 0 && seconds < BounceBelowSeconds) Bounce();
        _shownSeconds = seconds;
        _settings.time->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    }
    void Bounce() {
        SceneObject& root = *_settings.root;
        // A bounce cut off midway would leave the timer at an odd size, and the next punch would
        // start from there. So the old one is stopped and the scale reset first.
        _bounce.Kill();
        root.SetScale(1);
        _bounce = PunchBy(root, BouncePunch, BounceSeconds, BounceSwings, BounceElasticity).Unscaled();
    }

    Settings _settings;
    GameplayConfigService* _config = nullptr;
    int _shownSeconds = -1;
    Tween _bounce;
};

}  // namespace

SceneObject& AddLevelTimer(SceneObject& header, UIRect::Settings place, GameController& game) {
    SceneObject& timer = header.AddChild("Time");
    timer.Add<UIRect>(place);
    // A radius of half the height gives the plate fully rounded ends, whatever height is passed
    // in.
    Kit::AddPlate(timer, UIRect::Settings::Filling(), place.size.y / 2, Kit::Ink);
    const auto icon = Kit::AddIcon(timer, "hud/icon_clock", Kit::At({46, place.size.y / 2}, {58, 58}));
    const auto time = Kit::AddText(timer, {}, {.size = 46, .tint = White},
                                   {.anchorMin{0}, .anchorMax{1}, .position{28, 0}, .size{-72, 0}});
    header.Add<LevelTimerHudView>({.game = game, .root = timer, .time = time, .icon = icon});
    return timer;
}
