/*
 * Declares the mission tracker and the state it keeps over different spans. LevelSession collects
 * what happened in one level, DayCounts what happened in one day, and the remaining counters run
 * on across levels. These live in memory only; the row of wins and the last opened day are kept in
 * Preferences instead. The services are held by reference, so they must outlive the tracker.
 */
#pragma once

#include "boosters/BoosterType.h"
#include "core-play/model/ElementColor.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <cstdint>
#include <map>
#include <set>
#include <string>

class AdsManager;
class BallInFlight;
class BoosterManager;
class CurrencyService;
class DailyMissionsService;
class GameController;
class LevelChestProgressService;
class LevelSpawner;
class NavigationTree;
class PieceModel;

// Observes the game and reports progress to the missions. Events it can't observe are reported at their
// source.
class DailyMissionsTracker final : public IInitializable,
                                   public ITickable,
                                   public IDisposable,
                                   public EventListener {
public:
    DailyMissionsTracker(DailyMissionsService& missions, GameController& game, LevelSpawner& board,
                         BoosterManager& boosters, CurrencyService& currencies,
                         LevelChestProgressService& chest, AdsManager& ads, NavigationTree& navigation);

    void Initialize() override;
    void Tick() override;
    void Dispose() override;

private:
    // From a level's first load until it is won, including all attempts.
    struct LevelSession {
        int level = 0;
        double seconds = 0;  // of the current attempt, without popups
        int restarts = 0, fails = 0, revives = 0;
        int boosters = 0;
        std::set<BoosterType> boosterTypes;
        int balls = 0;
        std::map<ElementColor, int> ballsByColor;
        int pieces = 0, starPieces = 0;
    };
    // Totals that span levels. The whole struct is replaced when the day rolls over, so a new
    // field here is reset without further code.
    struct DayCounts {
        std::map<ElementColor, int> closedPieces;
        std::set<BoosterType> boosterTypes;
        std::set<ElementColor> ballColors;
    };

    void CheckDay();
    void CountPlayTime();
    void HandleTouched();
    void HandleLevelLoaded();
    void HandleLevelCompleted();
    void HandleBallTaken(const BallInFlight& flight);
    void HandlePieceClosed(const PieceModel& piece);
    void HandleBoosterUsed(BoosterType type);
    void HandleCoinsChanged(std::int64_t balance);
    void HandleViewOpened(const std::string& id);

    DailyMissionsService& _missions;
    GameController& _game;
    LevelSpawner& _board;
    BoosterManager& _boosters;
    CurrencyService& _currencies;
    LevelChestProgressService& _chest;
    AdsManager& _ads;
    NavigationTree& _navigation;

    LevelSession _session;
    // True from a load until the win. It gates the play time and decides whether a load continues
    // the session.
    bool _isLevelRunning = false;
    bool _isLevelTouched = false;  // since the level was loaded
    // The initial color doesn't matter: with `_ballsInRow` at 0, the first ball counts as 1 either
    // way.
    ElementColor _rowColor = ElementColor::Cyan;
    int _ballsInRow = 0;
    DayCounts _day;
    // The last balance seen, from which the next change is computed.
    std::int64_t _coins = 0;
    // Unscaled time of the next day check; 0 makes the first one due at once.
    double _checkAt = 0;
    double _secondsPlayed = 0;  // not reported yet
    Subscription _closing;
};
