/*
 * Subscribes to the events of the game, the ball layer and the start-up, and forwards them to
 * season, gems, boosters and navigation. Once the splash is about to hide, Begin() picks what the
 * player sees first: a level from a link, the next level or the home screen. The handlers use the
 * references given to the constructor, so those objects must outlive the subscriptions.
 */
#include "app/level-start/BoardFeatures.h"

#include "ads-analytics/AnalyticsManager.h"
#include "app/deep-links/DeeplinkController.h"
#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "boosters/BoosterManager.h"
#include "core-play/level/GameController.h"
#include "events/collect/CollectEventLevelSession.h"
#include "events/season/SeasonService.h"
#include "framework/app/ServiceQueueManager.h"
#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "screens/home/HomeEntry.h"
#include "screens/home/HomeScreen.h"
#include "screens/level/LevelPopups.h"
#include "ui-framework/navigation/Navigation.h"

constexpr double CalendarAfterSeconds = 1.4;

BoardFeatures::BoardFeatures(GameController& game, ServiceQueueManager& start, SeasonService& season,
                             CollectEventLevelSession& gems, BoosterManager& boosters,
                             IFeaturesModel& features, WeeklyLoginModule& calendar,
                             HomeScreenEntryState& home, Navigation& navigation, DeeplinkController& links)
    : _game(game),
      _start(start),
      _season(season),
      _gems(gems),
      _boosters(boosters),
      _features(features),
      _calendar(calendar),
      _home(home),
      _navigation(navigation),
      _links(links) {}

void BoardFeatures::Initialize() {
    Listen(_start.OnBeforeSplashHide, [this] { Begin(); });
    // The season and the gem session are started here, before the level is loaded; the tokens are
    // placed later, in OnLevelLoaded.
    Listen(_game.OnLevelBeginning, [this](LevelData& level) {
        _season.BeginLevel(_game.DisplayLevelNumber());
        _gems.Begin(level);
    });
    Listen(BallLayerController::Get().OnDressed, [this](BallView& ball) {
        // Stars keep their normal look while season collection is locked for this level.
        if (ball.HasStar() && _season.IsSeasonCollectionUnlockedThisLevel())
            ball.SetSeasonToken(_season.Presentation()->token);
    });
    Listen(_game.OnLevelLoaded, [this](int) { _season.PlaceTokens(_game.CurrentLevelData()); });
    // The report is passed by reference, and the booster counts are filled in before it goes back
    // to the game.
    Listen(_game.OnReport, [this](LevelStatModel& report) {
        report.magnetsUsed = _boosters.CountUses(BoosterType::Magnet);
        report.grapHooksUsed = _boosters.CountUses(BoosterType::GrapplingHook);
        report.blastersUsed = _boosters.CountUses(BoosterType::Blaster);
    });
    Listen(_game.OnReviveOffered, [this] { _navigation.OpenPopup(ReviveViewId); });
    Listen(_game.OnLevelLeft, [this] { _navigation.OpenScreen(HomeViewId); });
}

// Starts on the home screen if it is unlocked, with the current level behind it. If that level is missing,
// the player is told when pressing Play.
void BoardFeatures::Begin() {
    // Comes first: it publishes the held link, whose handler may load a level. The check below
    // then keeps that level from being replaced.
    _links.Release();
    if (_game.HasLevel()) return;  // from the link
    // Level 1 starts on the board even if the lobby is open.
    if (_game.DisplayLevelNumber() < 2 || !IsLobbyOpen(_features)) {
        _game.LoadNext();
        // The token belongs to the game, so the delayed calendar is tied to it.
        _calendar.TryAutoOpenDailyLogin(CalendarAfterSeconds, _game.Token());
    } else {
        _game.LoadCurrentLevel();
        // Set before the home screen is opened, so that it applies to this first appearance.
        _home.SuppressNextFadeIn();
        _game.HandleHomeScreen();
    }
}
