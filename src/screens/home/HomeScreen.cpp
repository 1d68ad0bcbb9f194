/*
 * Builds the home screen in two layouts, with a large owl or with a map, and defines the automatic
 * steps that follow its opening. The presenter takes over the state of the last win once, on
 * construction, and after a win starts from the old values. The steps then run in registration
 * order: they claim the prize, play the progress, release Play and offer popups, either calling
 * the presenter or waiting on it. Loading a level closes the screen, and disposal pays a prize
 * that no step has taken.
 */
#include "screens/home/HomeScreen.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "board-views/themes/HomeGround.h"
#include "core-play/board/BoardInput.h"
#include "core-play/level/GameController.h"
#include "engine/core/Attempt.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeName.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "events/collect/CollectEventViews.h"
#include "events/saga/SagaMapPresenter.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "retention/bonus/BeginnerBonusViews.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/rating/RateUsModel.h"
#include "rewards/WinRewards.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/RewardContainer.h"
#include "screens/GameScreens.h"
#include "screens/NoInternetPopup.h"
#include "screens/home/HomeEntry.h"
#include "screens/home/HomeScreenBackgroundSpawner.h"
#include "screens/home/LobbyIconsView.h"
#include "screens/home/NextLevelButton.h"
#include "screens/home/ResultBars.h"
#include "screens/home/Wisdom.h"
#include "screens/home/WisdomService.h"
#include "screens/hud/Hud.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ViewTransition.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

// Counted from the creation of the presenter, not from the moment a step asks to wait.
constexpr double PopupsAfterSeconds = 0.8;

namespace {

struct Parts {
    bool hasMap;  // if so, Play is disabled until the map has advanced
    Ref<ViewTransition> transition;
    Ref<OpacityGroup> features;
    Ref<WisdomIndicator> wisdom;
    Ref<ResultBars> results;
    Ref<NextLevelButton> play;
    Ref<Button> settings;
};

// The owl on its pedestal.
Ref<WisdomIndicator> AddGarden(SceneObject& screen) {
    using HomeGround::Stand;
    Kit::AddTurningRays(screen, Stand({1120, 1120}, 490), WithAlpha(White, 0.7f));
    Kit::AddIcon(screen, "home/pedestal", Stand({520, 238}, 128));
    const auto points = Kit::AddText(screen, {}, Kit::TextLook{.size = 76}, Stand({320, 100}, 98));
    return AddWisdomIndicator(screen, Stand({474, 543}, 456), points);
}

// Objects on the terrace. On short screens they move down to the upper edge of the banner.
class Foreground final : public UIRect {
public:
    Foreground() : UIRect(Settings::Filling()) {}
    void LayOut(const Room& above) override {
        constexpr float EnoughHeight = 2240, Share = 0.35f, MaxShift = 112;
        // A room 2000 high lowers the objects by (2240 - 2000) * 0.35 = 84. From 1920 downwards
        // the shift stays at 112, and from 2240 upwards it is zero. It is computed anew on each
        // layout, so a changed room size is followed.
        _settings.position.y = -std::clamp((EnoughHeight - above.size.y) * Share, 0.0f, MaxShift);
        UIRect::LayOut(above);
    }
};

// The compact counterpart of AddGarden for the layout with a map. Both return the same indicator
// type, so the presenter needn't know which owl it drives.
Ref<WisdomIndicator> AddSmallOwl(SceneObject& safe) {
    SceneObject& capsule = safe.AddChild("Wisdom");
    capsule.Add<UIRect>(Kit::Down(76, {220, 72}));
    Kit::AddTurningRays(capsule, Kit::At({40, 26}, {230, 230}), White);
    Kit::AddPlate(capsule, UIRect::Settings::Filling(), 36, Kit::CounterPlate);
    const auto points = Kit::AddText(capsule, {}, Kit::TextLook{.size = 46}, Kit::At({149, 36}, {118, 72}));
    return AddWisdomIndicator(capsule, Kit::At({40, 30}, {96, 110}), points);
}

// From the terrace up to the collect event widget.
constexpr UIRect::Settings SagaMapPlace{.anchorMin{0, HomeGround::Line.y},
                                        .anchorMax{1},
                                        .pivot{0.5f, 0},
                                        .position{0, HomeGround::Above},
                                        .size{0, -440 - HomeGround::Above}};

Template MakeScreen(bool hasMap) {
    return {"Home", [hasMap](SceneObject& root) {
                // Comes first because the ViewTransition looked up on the root below must already
                // exist.
                Kit::Fades(root, 0.3f);
                SceneObject& background = root.AddChild("Background");
                background.Add<UIRect>(UIRect::Settings::Filling());
                background.Add<HomeScreenBackgroundSpawner>({.hasMap = hasMap});
                Parts parts{.hasMap = hasMap, .transition = *root.Find<ViewTransition>()};
                // Exactly one of the two branches on `hasMap` sets the owl, so the presenter can
                // rely on it in both layouts. The large one belongs to the root, the small one to
                // the safe area.
                if (!hasMap) parts.wisdom = AddGarden(root);
                SceneObject& safe = root.AddChild("SafeArea");
                safe.Add<SafeArea>();
                if (hasMap) {
                    AddSagaMapPart(safe, SagaMapPlace);
                    parts.wisdom = AddSmallOwl(safe);
                }
                SceneObject& header = safe.AddChild("Header");
                header.Add<UIRect>(UIRect::Settings{
                    .anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .pivot{0.5f, 1}, .size{1080, 152}});
                AddCoinCounter(header);
                parts.settings = Kit::AddRoundButton(header, "ui/icon_gear", Kit::At({980, 76}, {112, 112}));
                AddCollectEventWidget(safe);
                SceneObject& features = safe.AddChild("Features");
                features.Add<UIRect>(UIRect::Settings::Filling());
                // One group around all the icons lets the presenter hide and block them together
                // after a win.
                parts.features = features.Add<OpacityGroup>();
                AddLobbyIcons(features);
                SceneObject& foreground = safe.AddChild("Foreground");
                foreground.Add<Foreground>();
                parts.results = AddResultBars(foreground);
                NextLevelButton& play = AddNextLevelButton(foreground);
                play.Object().Add<RewardContainer>({.type = RewardContainerType::Boosters});
                parts.play = play;
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

// Acts as the screen's presenter, as a step of its own and as the entrance other steps wait for.
// Most of the behaviour depends on two facts: whether the screen opens after a win, and whether it
// has a map.
class HomePresenter final : public PresenterBase<Parts>, public IViewFlowStep, public IHomeEntrance {
public:
    HomePresenter(ViewOf<Parts>& view, HomeScreenEntryState& entry, ILevelProgressionService& levels,
                  GameController& game, BoardInput& input, Navigation& navigation, GameScreens& screens,
                  WisdomService& wisdom, PendingWinRewards& pending, FeatureTutorialManager& tutorials,
                  AudioManager& audio, AdsManager& ads, AnalyticsManager& analytics, IAnalytics& events)
        : PresenterBase(view),
          _levels(levels),
          _game(game),
          _navigation(navigation),
          _screens(screens),
          _wisdom(wisdom),
          _pending(pending),
          _tutorials(tutorials),
          _audio(audio),
          _ads(ads),
          _analytics(analytics),
          _events(events),
          _hold(input.HoldPieces()),
          _isAfterWin(entry.ConsumeLevelCompleted()),
          _results(std::exchange(entry.results, {})) {
        // Consuming the flag also resets it, so the fade is skipped for this opening only.
        if (!entry.ConsumeFadeIn()) View().transition->SkipIn();
    }

    bool IsAfterWin() const { return _isAfterWin; }

    // Delays automatic popups until the player has had a look at the home screen. Time already
    // spent counts: if the screen opened at 10.0 and the last popup closed at 10.3, the rest is
    // 0.5 seconds; if it closed at 10.8 or later, there is no wait.
    Task<> WaitUntilSeen(CancellationToken token) override {
        co_await _navigation.WaitForPopups(token);
        const double rest = _openedAt + PopupsAfterSeconds - Clock::Get().Time();
        if (rest <= 0) co_return;
        const Ref<OpacityGroup> home(*View().transition->Object().Find<OpacityGroup>());
        // Blocks clicks during the rest of the wait, so the player can't start something just
        // before the popup appears.
        home->SetInteractable(false);
        co_await Seconds(rest, token);
        home->SetInteractable(true);
    }

    // The home screen's own step after a win: wisdom counts up and Play appears. With a map, separate steps
    // do this later.
    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) override {
        if (!_isAfterWin || View().hasMap) co_return ViewFlowStepResult::Continue;
        // Not awaited, so the points count up while the button appears.
        CountUpWisdom();
        _audio.PlaySound(AudioType::ButtonAppear);
        co_await View().play->Appear().Wait(token);
        co_return ViewFlowStepResult::Continue;
    }

    void RefreshWisdom() { View().wisdom->SetPoints(_wisdom.WisdomPoints()); }

    // Animates the results of the win, then shows the tutorials of new features and all icons.
    Task<> PlayChestAndSeasonRewards(CancellationToken token) {
        if (!_isAfterWin) co_return;
        co_await View().results->Appear(token);
        co_await View().results->CountUp(token);
        // Waits for any open popup, so that the tutorials don't start beneath it.
        co_await _navigation.WaitForPopups(token);
        // A failed tutorial is caught here, as the icons hidden since the opening must still be
        // shown afterwards.
        co_await Attempt("HomeScreen", _tutorials.TryShowLevelCompleteTutorials(token));
        // The current level is already the next one after a win: if level 12 was won, the current
        // number is 13 and 12 is reported.
        _analytics.SendLevelEvent(AnalyticEvents::MenuAnimationEnd, _levels.GetCurrentLevelNumber() - 1);
        ShowFeatures();
    }

    // Releases a Play button held since the opening. The flag is cleared before ShowLevel, which
    // reads it, so the button switches to the next level and becomes clickable. Without a hold,
    // and on repeated calls, nothing happens.
    void PromotePlayButton() {
        if (!std::exchange(_holdsPlay, false)) return;
        ShowLevel();
        _audio.PlaySound(AudioType::ButtonAppear);
        View().play->Promote();
    }

private:
    void OnInitialize() override {
        if (!_ads.TryHideBanner()) _ads.ShowBanner();  // hidden by the win screen
        // Must be set before ShowLevel, which takes both the number and the clickable state from
        // it.
        _holdsPlay = _isAfterWin && View().hasMap;
        ShowLevel();
        // After a win the old points are shown first. Without a map ExecuteAsync counts up from
        // them; with a map they stay until ShowWisdomProgressStep refreshes them.
        View().wisdom->SetPoints(_isAfterWin ? WisdomBeforeWin() : _wisdom.WisdomPoints());
        if (_isAfterWin) {
            View().results->Prepare(std::move(_results));
            // Without a map the button is hidden until ExecuteAsync lets it appear. With a map it
            // stays visible but disabled.
            if (!View().hasMap) View().play->Hide();
            // The icons stay invisible and blocked until PlayChestAndSeasonRewards ends with
            // ShowFeatures.
            View().features->SetOpacity(0);
            View().features->SetInteractable(false);
        } else {
            View().results->PrepareForHomeScreen();
        }
        Listen(View().settings->OnClicked, [this] { _screens.HandleSettingsScreen(); });
        Listen(View().play->OnClicked(), &HomePresenter::Play);
        // Views above the home screen start the level through the same path as the button,
        // including the check for a missing level.
        Listen(_screens.OnPlay, &HomePresenter::Play);
        Listen(_game.OnLevelLoaded, [this](int) { Close(); });  // by Play or a link
    }
    void OnDispose() override {
        _hold.reset();
        // Covers a screen that closes before GrantWinRewardsStep has run. If that step has already
        // taken the prize, this does nothing.
        _pending.Pay();
        _ads.ShowBanner();
    }

    // Shows the next level, or the one just won while Play is disabled.
    void ShowLevel() {
        const auto next = _levels.GetCurrentLevelData();
        // After winning level 12 with a map, the held button shows 12 with difficulty 0. Once
        // released it shows 13 with that level's difficulty, or 0 if its data can't be obtained.
        View().play->Show(_levels.GetCurrentLevelNumber() - (_holdsPlay ? 1 : 0),
                          next && !_holdsPlay ? next.Value()->difficulty : 0);
        View().play->SetInteractable(!_holdsPlay);
    }

    void ShowFeatures() {
        View().features->SetInteractable(true);
        View().features->SetOpacity(1);
        // Each icon's own transition is started after the group becomes visible, as it couldn't be
        // seen before.
        for (auto* arrival : View().features->Object().FindAllBelow<ViewTransition>()) arrival->PlayIn();
    }

    int WisdomBeforeWin() const { return _wisdom.PointsBefore(_levels.GetCurrentLevelNumber() - 1); }

    void CountUpWisdom() {
        _audio.PlaySound(AudioType::WisdomAppear);
        // Runs on its own under the presenter's token, so callers continue at once.
        View().wisdom->CountUp(WisdomBeforeWin(), _wisdom.WisdomPoints(), Token()).Forget();
    }

    // Without a level to play, the attempt is logged, the player is told and the home screen stays
    // open. Otherwise the screen isn't closed here but by the OnLevelLoaded listener.
    void Play() {
        if (!_game.CurrentLevel()) {
            LogNoInternet(_events, "play_button", int(LevelError::LevelNotCached));
            _navigation.OpenPopup(NoInternetViewId);
            return;
        }
        _game.LoadNext();
    }

    ILevelProgressionService& _levels;
    GameController& _game;
    Navigation& _navigation;
    GameScreens& _screens;
    WisdomService& _wisdom;
    PendingWinRewards& _pending;
    FeatureTutorialManager& _tutorials;
    AudioManager& _audio;
    AdsManager& _ads;
    AnalyticsManager& _analytics;
    IAnalytics& _events;
    // Keeps the board's pieces held from construction until OnDispose resets it.
    BoardInput::Hold _hold;
    bool _isAfterWin;
    const double _openedAt = Clock::Get().Time();
    LevelResults _results;
    bool _holdsPlay = false;
};

// An automatic step of the home screen. Errors are logged and the next step follows, as Play would otherwise
// stay disabled.
class HomeStep : public IViewFlowStep, public Kept {
public:
    // Final, so that a derived step can supply only Run and can't bypass the error handling or
    // stop the flow.
    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) final {
        co_await Attempt(ClassName(*this), Run(std::move(token)));
        co_return ViewFlowStepResult::Continue;
    }

private:
    virtual Task<> Run(CancellationToken token) = 0;
};

// Registered just for the layout with a map, where the presenter's own step doesn't count up the
// wisdom. The counter on the screen is updated after the popup.
class ShowWisdomProgressStep final : public HomeStep {
public:
    ShowWisdomProgressStep(HomePresenter& home, Navigation& navigation)
        : _home(home), _navigation(navigation) {}

private:
    Task<> Run(CancellationToken token) override {
        if (!_home.IsAfterWin()) co_return;
        co_await _navigation.OpenPopupAsync(WisdomProgressViewId, token);
        _home.RefreshWisdom();
    }

    HomePresenter& _home;
    Navigation& _navigation;
};

// Hands the prize to the claim flow together with its multiplier and debt. TryConsume takes it out
// of the pending state first, so the payment on disposal can't grant it again. Without a prize the
// step ends at once.
class GrantWinRewardsStep final : public HomeStep {
public:
    GrantWinRewardsStep(PendingWinRewards& pending, RewardClaimFlow& claims)
        : _pending(pending), _claims(claims) {}

private:
    Task<> Run(CancellationToken token) override {
        auto prize = _pending.TryConsume();
        if (prize)
            co_await _claims.ClaimAsync(std::move(prize->rewards),
                                        {.multiplier = prize->multiplier, .debt = std::move(prize->debt)},
                                        std::move(token));
    }

    PendingWinRewards& _pending;
    RewardClaimFlow& _claims;
};

class CollectChestAndSeasonRewardsStep final : public HomeStep {
public:
    explicit CollectChestAndSeasonRewardsStep(HomePresenter& home) : _home(home) {}

private:
    Task<> Run(CancellationToken token) override { return _home.PlayChestAndSeasonRewards(std::move(token)); }

    HomePresenter& _home;
};

// Does nothing unless the presenter holds Play, which happens just after a win with a map.
class PromotePlayButtonStep final : public HomeStep {
public:
    explicit PromotePlayButtonStep(HomePresenter& home) : _home(home) {}

private:
    Task<> Run(CancellationToken) override {
        _home.PromotePlayButton();
        co_return;
    }

    HomePresenter& _home;
};

class ShowRateUsStep final : public HomeStep {
public:
    ShowRateUsStep(IHomeEntrance& home, RateUsModel& rating, Navigation& navigation)
        : _home(home), _rating(rating), _navigation(navigation) {}

private:
    Task<> Run(CancellationToken token) override {
        // Checked before the wait, so the home screen isn't blocked for a popup that won't come.
        if (!_rating.CanShow()) co_return;
        co_await _home.WaitUntilSeen(token);
        co_await _navigation.OpenPopupAsync(RateUsViewId, token);
    }

    IHomeEntrance& _home;
    RateUsModel& _rating;
    Navigation& _navigation;
};

class ShowBeginnerBonusStep final : public HomeStep {
public:
    ShowBeginnerBonusStep(IHomeEntrance& home, BeginnerBonusLobbyFeature& bonus, WeeklyLoginModule& calendar)
        : _home(home), _bonus(bonus), _calendar(calendar) {}

private:
    // Skipped while the calendar is open, so that only one of them appears.
    Task<> Run(CancellationToken token) override {
        if (_calendar.IsOpen() || !_bonus.WantsToOpen()) co_return;
        co_await _home.WaitUntilSeen(token);
        co_await _bonus.OpenByItself(token);
    }

    IHomeEntrance& _home;
    BeginnerBonusLobbyFeature& _bonus;
    WeeklyLoginModule& _calendar;
};

// Doesn't open the calendar after a win, so it greets the player only when the screen is entered
// in another way.
class ShowDailyLoginStep final : public HomeStep {
public:
    ShowDailyLoginStep(HomePresenter& home, WeeklyLoginModule& calendar) : _home(home), _calendar(calendar) {}

private:
    Task<> Run(CancellationToken token) override {
        if (_home.IsAfterWin() || !_calendar.WantsToOpen()) co_return;
        co_await _home.WaitUntilSeen(std::move(token));
        // The step doesn't wait for the calendar to close. The bonus step that follows may
        // therefore find it open and checks for that.
        _calendar.TryAutoOpenDailyLogin();
    }

    HomePresenter& _home;
    WeeklyLoginModule& _calendar;
};

// The steps run in registration order.
void RegisterSteps(ContainerBuilder& services, bool hasMap) {
    // Registered first, so the presenter's own step precedes the others. The interface
    // IHomeEntrance lets the rating and bonus steps wait without knowing the presenter.
    AddPresenter<Parts, HomePresenter>(services).As<IPresenter, IViewFlowStep, IHomeEntrance>();
    if (hasMap) services.Add<ShowWisdomProgressStep>().As<IViewFlowStep>();
    // Precedes the chest and season step, so the prize is claimed before that progress is
    // animated.
    services.Add<GrantWinRewardsStep>().As<IViewFlowStep>();
    RegisterCollectEventWidget(services);
    services.Add<CollectChestAndSeasonRewardsStep>().As<IViewFlowStep>();
    if (hasMap) RegisterSagaMap(services);
    // Follows the registration of the map, so Play is released after the steps registered before
    // it.
    services.Add<PromotePlayButtonStep>().As<IViewFlowStep>();
    services.Add<ShowRateUsStep>().As<IViewFlowStep>();
    // Must stay before the beginner bonus, which is skipped if the calendar is already open.
    services.Add<ShowDailyLoginStep>().As<IViewFlowStep>();
    services.Add<ShowBeginnerBonusStep>().As<IViewFlowStep>();
    RegisterCollectEventIntroStep(services);
}

// Passes the same `hasMap` to the template and to the steps. They must agree: a map layout without
// its steps would leave the small owl at its old points after a win.
ViewVariant Variant(std::string key, bool hasMap) {
    return {std::move(key), MakeScreen(hasMap),
            [hasMap](ContainerBuilder& services) { RegisterSteps(services, hasMap); }};
}

}  // namespace

// Both layouts share one view id, so callers open the home screen without knowing which variant is
// in use.
ViewEntry HomeScreen() {
    return {.id = HomeViewId,
            .kind = ViewKind::Screen,
            .layer = ViewLayer::Screen,
            .experimentKey = HomeLayoutKey,
            .variants = {Variant(HomeWithOwl, false), Variant(HomeWithRoad, true)}};
}
