/*
 * Follows moves and turns them into start and end events for attempts. Each mode has its own
 * record, so a journey attempt doesn't close one in the level progression. A move first closes an
 * open attempt if it begins a new one, then updates the record, and finally ends the attempt if it
 * has an outcome. The record is changed in place, and Save writes it out.
 */
#include "liveops/levels/LevelProgressionAnalyticsController.h"

#include "engine/container/Router.h"
#include "engine/core/ClampedCount.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/app/ApplicationLifecycle.h"
#include "framework/storage/StorageFactory.h"
#include "liveops/journeys/JourneyService.h"
#include "liveops/levels/ILevelProgressionService.h"

LevelProgressionAnalyticsController::LevelProgressionAnalyticsController(
    std::string_view path, IAnalytics& analytics, StorageFactory& storages, ILevelProgressionService& levels,
    JourneyService& journeys, ApplicationLifecycle& lifecycle)
    : _analytics(analytics),
      _levels(levels),
      _journeys(journeys),
      _state(storages.Create(path, LevelAttemptState{})) {
    // Stores the move count that On leaves unsaved, since the app may be closed while it is
    // paused.
    Listen(lifecycle.OnApplicationPaused, [this] { Save(); });
}

void LevelProgressionAnalyticsController::MapRoutes(Routes& routes) {
    routes.Map(this, &LevelProgressionAnalyticsController::On);
}

// Moves within an attempt aren't saved at once: they would be half of the game's writes.
void LevelProgressionAnalyticsController::On(const MoveCommand& move) {
    GameRunRecord& run = _state->Load().For(move.mode);
    const bool isEnd = move.outcome != MoveOutcome::None;
    // Boosters can win a level without a move.
    const bool isNew = !run.isOpen || move.moveCount < (isEnd ? 1 : 2);
    if (isNew) {
        // Has to come before Begin, which overwrites the ids and the attempt number of the old
        // attempt. Its last move count is also still in the record.
        if (run.isOpen) SendEnd(run, move.mode, "abandoned");
        Begin(run, move);
    }
    run.moves = move.moveCount;
    if (isEnd) {
        SendEnd(run, move.mode, move.outcome == MoveOutcome::Win ? "win" : "lose");
        run.isOpen = false;
    }
    if (isNew || isEnd) Save();
}

void LevelProgressionAnalyticsController::Begin(GameRunRecord& run, const MoveCommand& move) {
    // Sets the level number or journey id and the attempt number, which SendStart then reads.
    CountAttempt(run, move.mode);
    run.levelId = move.levelId;
    run.isOpen = true;
    SendStart(run, move.mode);
}

void LevelProgressionAnalyticsController::CountAttempt(GameRunRecord& run, GameMode mode) {
    const auto count = [&run](auto& played, auto now) {
        // Playing level 7 twice gives attempts 1 and 2, and level 8 then starts at 1 again. In a
        // journey the journey id is compared, so attempts at its different levels share one count.
        if (played != now) run.attempt = 0;
        CountUp(run.attempt);
        played = std::move(now);
    };
    if (mode == GameMode::Journey) {
        const auto journey = _journeys.GetActiveJourneyData();
        count(run.journeyId, journey ? journey->id.value_or("") : "");
    } else {
        count(run.levelNumber, _levels.GetCurrentLevelNumber());
    }
}

static std::vector<AnalyticsParameter> ParametersOf(const GameRunRecord& run, GameMode mode) {
    const bool isJourney = mode == GameMode::Journey;
    return {{"game_mode", isJourney ? "journey" : "level_progression"},
            {"level_id", run.levelId},
            {"attempt", run.attempt},
            {"replay", run.attempt > 1},
            isJourney ? AnalyticsParameter{"journey_id", run.journeyId}
                      : AnalyticsParameter{"level_number", run.levelNumber}};
}

void LevelProgressionAnalyticsController::SendStart(const GameRunRecord& run, GameMode mode) {
    _analytics.LogEvent(AnalyticsEventNames::LoGameStart, ParametersOf(run, mode));
}

void LevelProgressionAnalyticsController::SendEnd(const GameRunRecord& run, GameMode mode,
                                                  std::string_view result) {
    // Uses the ids stored at the start, so the end event matches its start event even if the
    // player's level has changed since.
    auto parameters = ParametersOf(run, mode);
    parameters.push_back({"result", std::string(result)});
    parameters.push_back({"moves", run.moves});
    _analytics.LogEvent(AnalyticsEventNames::LoGameEnd, parameters);
}
