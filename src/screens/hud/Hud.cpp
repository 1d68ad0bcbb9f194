/*
 * Builds the HUD's canvas with a header at the top and a footer at the bottom of the safe area,
 * and returns references to both so that other code can fit the board and add elements. The header
 * gets the coins, the countdown, the combo display, the level number, two buttons and the stars
 * bar. A small component connects the level number and the buttons to the game and the navigation.
 * The order of creation matters, since it decides what is drawn in front and the combo display
 * needs the countdown.
 */
#include "screens/hud/Hud.h"

#include "core-play/level/GameController.h"
#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "framework/texts/LocalText.h"
#include "rewards/CurrencyIds.h"
#include "rewards/counters/CurrencyCounterView.h"
#include "rewards/flights/RewardContainer.h"
#include "screens/hud/ComboView.h"
#include "screens/hud/LevelTimerHudView.h"
#include "screens/hud/StarsProgressBar.h"
#include "screens/level/LevelPopups.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

// Measured from the edges of the safe area. Space for boosters and banner is always reserved, so that the
// board never jumps.
constexpr float TopBarHeight = 260, BoostersHeight = 270, BannerHeight = 200;
// Distances from the header's upper edge to the centres of the elements in each row.
constexpr float FirstRow = 76, SecondRow = 198;

namespace {

// Shows the level number and opens the restart and pause popups.
class MainScreenUIController final : public Component {
public:
    struct Settings {
        Ref<GameController> game;
        Ref<LocalText> level;
        Ref<Button> restart, pause;
    };
    explicit MainScreenUIController(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override { from.Fill(_navigation); }
    void OnCreate() override {
        // The event's number is ignored, because the text shows the game's display number instead.
        Listen(_settings.game->OnLevelLoaded, [this](int) { ShowLevel(); });
        Listen(_settings.restart->OnClicked, [this] { _navigation->OpenPopup(RestartViewId); });
        Listen(_settings.pause->OnClicked, [this] { _navigation->OpenPopup(PauseViewId); });
    }
    // Covers a level that was loaded before this component began to listen.
    void OnStart() override { ShowLevel(); }

private:
    void ShowLevel() { _settings.level->SetParameter("num", _settings.game->DisplayLevelNumber()); }

    Settings _settings;
    Navigation* _navigation = nullptr;
};

}  // namespace

void AddCoinCounter(SceneObject& header) {
    SceneObject& coins = header.AddChild("Coins");
    coins.Add<UIRect>(Kit::At({140, FirstRow}, {180, 72}));
    Kit::AddPlate(coins, UIRect::Settings::Filling(), 36, Kit::CounterPlate);
    // The container sits on the icon and not on the whole counter, so flying coins end at the
    // icon.
    Kit::AddIcon(coins, "hud/coin", Kit::At({26, 36}, {80, 80}))
        ->Object()
        .Add<RewardContainer>({.type = RewardContainerType::Coins});
    // The text is 76 narrower than the plate and shifted right by 26. That leaves 64 free on the
    // left for the icon and 12 on the right.
    const auto value = Kit::AddText(coins, {}, Kit::Figures,
                                    {.anchorMin{0}, .anchorMax{1}, .position{26, 0}, .size{-76, 0}});
    coins.Add<CurrencyCounterView>({.currency = CurrencyIds::Coins, .valueText = value});
}

// `x` counts from the left of a layout 1080 wide, but the button is anchored to the upper right
// corner. An `x` of 984 becomes -96, so the button keeps its distance to the right edge on wider
// screens too.
static Ref<Button> AddHudButton(SceneObject& header, const char* icon, float x) {
    return Kit::AddRoundButton(
        header, icon, {.anchorMin{1}, .anchorMax{1}, .position{x - 1080, -FirstRow}, .size{112, 112}});
}

Hud AddHud(SceneObject& scene, GameController& game) {
    SceneObject& canvas = scene.AddChild("Hud");
    canvas.Add<Canvas>({.order = int(ViewLayer::Hud)});
    SceneObject& safe = canvas.AddChild("SafeArea");
    safe.Add<SafeArea>();

    SceneObject& header = safe.AddChild("Header");
    // Stretches over the full width and hangs from the upper edge, with a fixed height.
    auto& topBar =
        header.Add<UIRect>({.anchorMin{0, 1}, .anchorMax{1}, .pivot{0.5f, 1}, .size{0, TopBarHeight}});
    AddCoinCounter(header);
    SceneObject& countdown = AddLevelTimer(header, Kit::Down(SecondRow, {240, 76}), game);
    AddComboView(header, countdown);  // added before the level number, so its glow is behind it
    const auto level = Kit::AddText(header, "level.number", Kit::Title, Kit::Down(FirstRow, {420, 90}));
    // The initializers run in the order written, so the buttons are created here, restart before
    // pause. The level text needs a LocalText, whose parameter the component sets.
    header.Add<MainScreenUIController>({.game = game,
                                        .level = *level->Object().Find<LocalText>(),
                                        .restart = AddHudButton(header, "hud/icon_restart", 856),
                                        .pause = AddHudButton(header, "hud/icon_pause", 984)});
    AddStarsProgressBar(header);

    SceneObject& footer = safe.AddChild("Footer");
    // 470 high in total. The boosters take the upper 270, and the lower 200 stay free for the
    // banner.
    auto& bottomBar = footer.Add<UIRect>(
        {.anchorMin{0}, .anchorMax{1, 0}, .pivot{0.5f, 0}, .size{0, BannerHeight + BoostersHeight}});
    SceneObject& boosters = footer.AddChild("Boosters");
    boosters.Add<UIRect>(Kit::Bottom(BannerHeight, {1080, BoostersHeight}));
    return {
        .topBar = topBar, .bottomBar = bottomBar, .header = header, .footer = footer, .boosters = boosters};
}
