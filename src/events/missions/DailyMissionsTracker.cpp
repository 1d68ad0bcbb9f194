/*
 * Turns events from the game, boosters, currencies, chests, ads and navigation into mission
 * progress. Initialize subscribes to the sources, and Tick adds play time and the day check, which
 * have no event of their own. The handlers share `_session`, which collects what happens in a
 * level up to its win, and `_day`, which is emptied when the missions' day rolls over.
 * ReportProgress gets an increment, ReportAbsoluteProgress a running total. Loading a level opens
 * or continues the session, playing fills it and winning evaluates it, so a win counts only after
 * a load.
 */
#include "events/missions/DailyMissionsTracker.h"

#include "ads-analytics/AdsManager.h"
#include "board-views/BallView.h"
#include "boosters/BoosterManager.h"
#include "core-play/drag/BallComboTracker.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "events/collect/CollectEventViews.h"
#include "events/missions/DailyMissionsService.h"
#include "events/season/SeasonViews.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "screens/level/LevelPopups.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <algorithm>
#include <cmath>

constexpr std::string_view LastOpenDayKey = "daily_missions_tracker_last_open_day";
constexpr std::string_view RowKey = "daily_missions_tracker_row";
constexpr std::string_view RowDayKey = "daily_missions_tracker_row_day";
constexpr double CheckSeconds = 1;

using enum DailyMissionType;

// Two view ids share one mission type, so opening either counts. The reverse isn't possible: the
// lookup stops at the first entry with the id.
constexpr std::pair<std::string_view, DailyMissionType> OpenedViews[] = {
    {PauseViewId, OpenPauseMenu},
    {SeasonViewId, OpenSeasonPassScreen},
    {CollectEventViewId, OpenSeasonPassScreen},
    {LuckyWheelViewId, OpenLuckyWheelScreen},
};

// Levels won in a row without a restart. Stored, as the system may end the game between two levels.
static int TodaysRow() {
    // A row stored on another day reads as 0, so nothing has to clear it at midnight.
    const bool isOfToday = Preferences::Get().GetText(RowDayKey) == DailyMissionsService::Today();
    return isOfToday ? Preferences::Get().GetCount(RowKey) : 0;
}
// Writes the row and its day together, as TodaysRow ignores a row whose day isn't today's.
static void StoreRow(int wins) {
    Preferences::Get().SetInt(RowKey, wins);
    Preferences::Get().SetText(RowDayKey, DailyMissionsService::Today());
}

DailyMissionsTracker::DailyMissionsTracker(DailyMissionsService& missions, GameController& game,
                                           LevelSpawner& board, BoosterManager& boosters,
                                           CurrencyService& currencies, LevelChestProgressService& chest,
                                           AdsManager& ads, NavigationTree& navigation)
    : _missions(missions),
      _game(game),
      _board(board),
      _boosters(boosters),
      _currencies(currencies),
      _chest(chest),
      _ads(ads),
      _navigation(navigation) {}

void DailyMissionsTracker::Initialize() {
    // Must be known before the first balance event. With 0 here and a real balance of 500,
    // spending 20 would be reported as 480 coins earned.
    _coins = _currencies.GetBalance(CurrencyIds::Coins);
    Listen(_missions.OnDayRolled, [this] { _day = {}; });
    Listen(_game.OnLevelLoaded, [this](int) { HandleLevelLoaded(); });
    Listen(_game.OnLevelCompleted, [this] { HandleLevelCompleted(); });
    Listen(_game.OnLevelTimerExpired, [this] { ++_session.fails; });
    Listen(_game.OnLevelRevived, [this] { ++_session.revives; });
    Listen(_game.OnPieceDragBegan, [this](PieceView&) { HandleTouched(); });
    Listen(BallFlights::Get().OnTaken, [this](const BallInFlight& flight) { HandleBallTaken(flight); });
    // Reports one combo per event; its size goes along as the number to compare, not as the
    // amount.
    Listen(BallComboTracker::Get().OnCombo,
           [this](int size) { _missions.ReportProgress(MakeCombo, 1, {.number = size}); });
    Listen(_boosters.OnBoosterUsed, [this](BoosterType type) { HandleBoosterUsed(type); });
    Listen(_boosters.OnBought,
           [this](int charges) { _missions.ReportProgress(BuyBoostersWithCoins, charges); });
    Listen(_currencies.OnBalanceChanged, [this](const CurrencyId& currency, std::int64_t balance) {
        if (currency == CurrencyIds::Coins) HandleCoinsChanged(balance);
    });
    Listen(_chest.OnProgress, [this] { _missions.ReportProgress(ProgressLevelChest); });
    Listen(_chest.OnShown, [this] { _missions.ReportProgress(OpenLevelChestScreen); });
    Listen(_ads.OnRewardedAdWatched, [this] { _missions.ReportProgress(WatchAds); });
    Listen(_navigation.OnOpened, [this](const std::string& id) { HandleViewOpened(id); });
    Listen(Device::Get().OnPaused, [this](bool isPaused) {
        if (isPaused) _missions.FlushSave();
    });
}

void DailyMissionsTracker::Dispose() {
    StopListening();
    // This subscription is held apart from those made with Listen, so it is dropped separately.
    _closing = {};
    _missions.FlushSave();
}

// Runs every second, so a day also counts as opened when the game resumes or runs past midnight.
void DailyMissionsTracker::CheckDay() {
    // Compares the days as texts, so any difference from the stored day counts as a new one, also
    // when the device's date moves back.
    const std::string today = DailyMissionsService::Today();
    if (Preferences::Get().GetText(LastOpenDayKey) == today) return;
    _missions.ReportProgress(OpenAppToday);
    Preferences::Get().SetText(LastOpenDayKey, today);
}

void DailyMissionsTracker::Tick() {
    if (_isLevelRunning && !_game.IsLeft() && !_navigation.HasPopup()) CountPlayTime();
    // The level is 0 until the first load, so no check runs before that. HandleLevelLoaded makes
    // the first one itself.
    if (_session.level == 0 || Clock::Get().UnscaledTime() < _checkAt) return;
    _checkAt = Clock::Get().UnscaledTime() + CheckSeconds;
    CheckDay();
}

// A minute may span several levels.
void DailyMissionsTracker::CountPlayTime() {
    // Feeds two counters: one restarts with each load and times the attempt, the other carries its
    // remainder across levels. At 59.9 s a frame of 0.2 s gives 60.1 s, which reports 1 minute and
    // keeps 0.1 s. A frame that completes no minute reports 0.
    _session.seconds += Clock::Get().DeltaTime();
    _secondsPlayed += Clock::Get().DeltaTime();
    const int minutes = int(_secondsPlayed / 60);
    _secondsPlayed -= 60 * minutes;
    _missions.ReportProgress(PlayTimeMinutes, minutes);
}

// A reload before the player has touched the level isn't a restart: the level waits behind the home screen
// until the player presses Play.
void DailyMissionsTracker::HandleLevelLoaded() {
    const int level = _game.DisplayLevelNumber();
    CheckDay();
    // A win clears `_isLevelRunning`, so the next load starts a new session even if the level
    // number is the same. An untouched reload of a running level keeps its session as it is.
    if (!_isLevelRunning || level != _session.level) {
        _session = {.level = level};
        _ballsInRow = 0;
    } else if (_isLevelTouched) {
        ++_session.restarts;
        // Ends the row at the restart itself, not at the later win, so it stays broken if the game
        // closes in between.
        StoreRow(0);
    }
    _isLevelRunning = true;
    _isLevelTouched = false;
    _session.seconds = 0;
    // Each load subscribes to the model of the level now on the board and replaces the previous
    // subscription.
    _closing = _board.GetLevelModel()->OnPieceClosed.Subscribe(
        [this](const std::shared_ptr<PieceModel>& piece) { HandlePieceClosed(*piece); });
    _missions.ReportReachedLevel(level);
    _missions.FlushSave();
}

void DailyMissionsTracker::HandleLevelCompleted() {
    // Lets a win through once per load. Clearing the flag also stops the play time and makes the
    // next load open a new session.
    if (!std::exchange(_isLevelRunning, false)) return;
    const double seconds = std::ceil(_session.seconds);
    _missions.ReportProgress(CompleteLevels);
    // Part of a second counts as a whole one: 42.3 s is reported as 43. The clamp turns 0 into 1
    // and keeps the value within the range of int.
    _missions.ReportProgress(CompleteLevelUnderTime, 1, {.number = int(std::clamp(seconds, 1.0, 1e9))});

    const LevelSession& won = _session;
    const bool isWithoutRestart = won.restarts == 0;
    // The counts cover all attempts at the level, and `boosters` counts uses, not types. A win
    // after one expired timer, one revive and two uses of the same booster, without a restart,
    // earns only BeatLevelWithoutRestart, plus the star mission if a star piece was closed.
    const std::pair<DailyMissionType, bool> feats[] = {
        {BeatLevelWithoutRestart, isWithoutRestart},
        {BeatLevelsOnFirstTry, isWithoutRestart && won.fails == 0 && won.revives == 0},
        {BeatLevelsWithoutBoosters, won.boosters == 0},
        {BeatLevelsWithoutFails, won.fails == 0},
        {BeatLevelsWithStarEach, won.starPieces > 0},
        {BeatLevelsUsingOnlyOneBooster, won.boosters == 1},
        {BeatLevelsNoBoostersNoRestart, isWithoutRestart && won.boosters == 0},
        {UseAllBoosterTypesInOneLevel, won.boosterTypes.size() == AllBoosters.size()},
    };
    for (const auto& [type, isTrue] : feats)
        if (isTrue) _missions.ReportProgress(type);
    _missions.ReportAbsoluteProgress(UseDifferentBoosterTypesInLevel, std::int64_t(won.boosterTypes.size()));
    // A stored row of 3 becomes 4 today but 1 if it dates from yesterday; a restarted level gives
    // 0.
    const int row = isWithoutRestart ? TodaysRow() + 1 : 0;
    StoreRow(row);
    _missions.ReportAbsoluteProgress(BeatLevelsInRowWithoutRestart, row);
    _missions.FlushSave();
}

// In the handlers below, report first and then update `_day`: the report may start a new day, which resets
// it.

void DailyMissionsTracker::HandleBallTaken(const BallInFlight& flight) {
    if (!flight.Ball()) return;
    const ElementColor color = flight.Ball()->GetColor();
    _missions.ReportProgress(CollectBallsAnyColor);
    _missions.ReportProgress(CollectBallsOfColor, 1, {.color = color});

    _day.ballColors.insert(color);
    _missions.ReportAbsoluteProgress(EatBallsInOneLevel, ++_session.balls);
    _missions.ReportAbsoluteProgress(EatSameColourBallsInOneLevel, ++_session.ballsByColor[color]);
    // The map gains an entry with the first ball of a color, so its size is the number of colors.
    // The line above must run first, or a new color would be missed.
    _missions.ReportAbsoluteProgress(EatColorsInOneLevel, std::int64_t(_session.ballsByColor.size()));
    _missions.ReportAbsoluteProgress(EatColorsToday, std::int64_t(_day.ballColors.size()));
    // A change of color restarts the count, and the increment below makes this ball the first of
    // its row: after three balls of one color, a ball of another reports 1.
    if (std::exchange(_rowColor, color) != color) _ballsInRow = 0;
    _missions.ReportAbsoluteProgress(EatSameColourBallsInRow, ++_ballsInRow);
}

void DailyMissionsTracker::HandlePieceClosed(const PieceModel& piece) {
    _missions.ReportProgress(ClosePiecesAnyColor);
    _missions.ReportProgress(ClosePiecesOfColor, 1, {.color = piece.Color()});
    if (piece.HasStar()) {
        _missions.ReportProgress(CollectStars);
        ++_session.starPieces;
    }
    _missions.ReportAbsoluteProgress(ClosePiecesInOneLevel, ++_session.pieces);
    ++_day.closedPieces[piece.Color()];
    // The map can't be empty here, as the line above has just counted this piece. With counts of 4
    // and 6 the report is 6, whichever color was closed last.
    const auto most =
        std::ranges::max_element(_day.closedPieces, {}, [](const auto& each) { return each.second; });
    _missions.ReportAbsoluteProgress(CloseSameColorPiecesMax, most->second);
}

void DailyMissionsTracker::HandleTouched() {
    // The exchange must stay on the left of the &&. After a restart the right side is false, and
    // if it came first the flag would stay unset and the next reload wouldn't count as a restart.
    const bool isFirst = !std::exchange(_isLevelTouched, true) && _session.restarts == 0;
    if (isFirst) _missions.ReportProgress(PlayMatches);
}

void DailyMissionsTracker::HandleBoosterUsed(BoosterType type) {
    // A booster counts as touching the level, so a reload after it is a restart even if no piece
    // was dragged.
    HandleTouched();
    ++_session.boosters;
    _session.boosterTypes.insert(type);
    _missions.ReportProgress(UseBoosters, 1, {.booster = type});
    _day.boosterTypes.insert(type);
    if (_day.boosterTypes.size() == AllBoosters.size()) _missions.ReportProgress(UseAllBoosterTypesToday);
}

void DailyMissionsTracker::HandleCoinsChanged(std::int64_t balance) {
    // The event carries only the new balance, so the change is taken from the last one seen: from
    // 500 to 380 gives -120, reported as 120 spent.
    const std::int64_t change = balance - std::exchange(_coins, balance);
    _missions.ReportProgress(change > 0 ? EarnCoins : SpendCoins, std::abs(change));
}

void DailyMissionsTracker::HandleViewOpened(const std::string& id) {
    const auto view =
        std::ranges::find(OpenedViews, id, &std::pair<std::string_view, DailyMissionType>::first);
    if (view != std::end(OpenedViews)) _missions.ReportProgress(view->second);
}
