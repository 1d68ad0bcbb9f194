#include "app/level-start/BoardFeatures.h"

#include "ads-analytics/AnalyticsManager.h"
#include "app/deep-links/DeeplinkController.h"
#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "boosters/BoosterManager.h"
#include "core-play/level/GameController.h"
#include "events/collect/CollectEventLevel.h"
#include "events/season/SeasonService.h"
#include "framework/app/ServiceQueueManager.h"
#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/DailyCalendar.h"
#include "screens/home/HomeEntry.h"

BoardFeatures::BoardFeatures(GameController& game, ServiceQueueManager& start, SeasonService& season,
                             CollectEventLevel& gems, BoosterManager& boosters, IFeaturesModel& features,
                             DailyCalendar& calendar, HomeScreenEntryState& home, DeeplinkController& links)
    : _game(game),
      _start(start),
      _season(season),
      _gems(gems),
      _boosters(boosters),
      _features(features),
      _calendar(calendar),
      _home(home),
      _links(links) {}

void BoardFeatures::Initialize() {
    const auto listen = [this](auto& event, auto handler) {
        _listening.push_back(event.Subscribe(std::move(handler)));
    };
    listen(_start.OnBeforeSplashHide, [this] { Begin(); });
    listen(_game.OnLevelBeginning, [this](LevelData& level) {
        _season.BeginLevel(_game.DisplayLevelNumber());
        _gems.Begin(level);
    });
    listen(BallLayerController::Get().OnDressed, [this](BallView& ball) {
        if (ball.HasStar() && _season.IsLevelUnlocked()) ball.SetSeasonToken(_season.Presentation()->token);
    });
    listen(_game.OnLevelLoaded, [this](int) { _season.PlaceTokens(_game.CurrentLevelData()); });
    listen(_game.OnReport, [this](LevelStatModel& report) {
        report.magnetsUsed = _boosters.CountUses(BoosterType::Magnet);
        report.grapHooksUsed = _boosters.CountUses(BoosterType::GrapplingHook);
        report.blastersUsed = _boosters.CountUses(BoosterType::Blaster);
    });
}

// A player who has the home screen begins there, with his level behind it. Without one he finds out when he
// wants to play.
void BoardFeatures::Begin() {
    if (_game.DisplayLevelNumber() < 2 || !IsLobbyOpen(_features)) {
        _game.LoadNext();
        _calendar.TryOpenByItselfLater(_game.Token()).Forget();
    } else {
        _game.LoadCurrentLevel();
        _home.SuppressNextFadeIn();
        _game.HandleHomeScreen();
    }
    _links.Release();
}
