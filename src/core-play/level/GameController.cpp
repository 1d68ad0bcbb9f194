/*
 * Takes a level from the player's progression to a playable board and follows it until it is won,
 * lost or left. Loading decodes and checks the data, lets listeners adjust it, spawns the board
 * and then subscribes to the model and to each piece's drags. Those events and the frame update
 * drive the countdown, the move count and the outcome. The model pointer marks a level in play: a
 * win clears it, while a loss or a visit to the home screen keeps it. One hold on the board's
 * input blocks the pieces in all three cases.
 */
#include "core-play/level/GameController.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/drag/BallComboTracker.h"
#include "core-play/drag/PieceAbsorption.h"
#include "core-play/drag/PieceInputController.h"
#include "core-play/level/GameCamera.h"
#include "core-play/level/GameEndCommand.h"
#include "core-play/level/GameplayConfigService.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/level/ProgressSaveService.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/container/Router.h"
#include "engine/core/ClampedCount.h"
#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <algorithm>
#include <cmath>

void GameController::Inject(Resolver& services) {
    services.Fill(_progression);
    services.Fill(_levelDataDecoder);
    services.Fill(_gameplayConfig);
    services.Fill(_analytics);
    services.Fill(_router);
    services.Fill(_input);
    services.Fill(_ads);
}

void GameController::OnCreate() {
    Listen(_gameplayConfig->OnGameplayConfigChanged, &GameController::HandleGameplayConfigChanged);
}

int GameController::DisplayLevelNumber() const {
    return _progression->GetCurrentLevelNumber();
}

// The last piece to leave ends the level. One that needs no balls never leaves.
static bool CanEnd(const LevelData& level) {
    // Stays false for a level made up of obstacles only, which is rejected as well.
    bool hasPieces = false;
    for (const PieceConfig& piece : level.pieces) {
        if (piece.isObstacle) continue;
        if (PieceModel(piece).IsComplete()) return false;
        hasPieces = true;
    }
    return hasPieces;
}

static std::optional<LevelData> Read(const ILevelProgressionService::Level& info,
                                     ILevelDataDecoder& decoder) {
    if (!info || !info.Value()->layout) return std::nullopt;
    auto level = decoder.TryDecode(*info.Value()->layout);
    // Levels that can't end are treated like missing ones, so CurrentLevel can fall back.
    if (!level || !CanEnd(*level)) return std::nullopt;
    level->levelId = info.Value()->id.ToString();
    level->difficulty = info.Value()->difficulty;
    // A time restriction from the progression replaces the duration in the layout.
    if (const auto& restriction = info.Value()->restriction)
        level->duration =
            ClampedCount(std::chrono::duration_cast<std::chrono::seconds>(restriction->time).count());
    return level;
}

std::optional<LevelData> GameController::CurrentLevel() {
    auto level = Read(_progression->GetCurrentLevelData(), *_levelDataDecoder);
    // The baked level steps in when the current one is missing, unreadable or can't be ended. It
    // passes the same checks, so the result may still be empty.
    return level ? level : Read(_progression->GetBakedLevelData(), *_levelDataDecoder);
}

void GameController::LoadNext() {
    if (LoadCurrentLevel()) SendLevelEvent(AnalyticEvents::LevelStarted);
}

bool GameController::LoadCurrentLevel() {
    auto level = CurrentLevel();
    if (level)
        LoadLevel(std::move(*level));
    else
        Log::Error("[GameController] Cannot load level: {}.", EnumName(LevelError::LevelNotCached));
    return level.has_value();
}

void GameController::ResetLevel() {
    // Sent before loading, while the current level data still names the level being restarted.
    SendLevelEvent(AnalyticEvents::LevelRestarted);
    LoadCurrentLevel();
}

Task<> GameController::RestartAfterAd() {
    // The player can win or load another level while the ad is awaited. The model then differs
    // from this copy and the restart is dropped.
    const auto attempt = _currentLevelModel;
    co_await _ads->ShowInterstitial("restart");
    if (_currentLevelModel == attempt) ResetLevel();
}

void GameController::HandleHomeScreen() {
    SetAllPieceInput(false);
    // Stops the countdown only; the dispense gate keeps ticking in OnUpdate.
    _isLeft = true;
    OnLevelLeft();
}

void GameController::ForceNext() {
    // Must come first, as the level to load is asked from the progression.
    _progression->SetLevelCompleted();
    LoadCurrentLevel();
}

void GameController::LoadLevel(LevelData level) {
    // Drops the handlers of the previous board first, so that nothing it raises while being
    // replaced counts for the new level.
    _levelSubscriptions.clear();
    BallComboTracker::Get().Reset();
    SetAllPieceInput(true);
    _isLeft = false;

    _currentLevelData = std::move(level);
    // Precedes the board context and the spawning, which both read the data that listeners may
    // change.
    OnLevelBeginning(_currentLevelData);
    const BoardContext board(_currentLevelData.width, _currentLevelData.height, _settings.cellSize,
                             _settings.origin, _settings.velmoraStyleScale);
    _settings.levelSpawner->SpawnFromLevel(_currentLevelData, board);
    _currentLevelModel = _settings.levelSpawner->GetLevelModel();
    // Without a model the load stops here: no handlers, no timer reset and no OnLevelLoaded.
    if (!_currentLevelModel) return;
    _settings.gameCamera->AdjustCameraToFitGrid(_currentLevelData, board);
    FollowLevel();

    _levelStartTime = Clock::Get().Time();
    _moveCount = 0;
    _levelEndedByTimer = false;
    ResetLevelTimer();
    _ads->ShowBanner();
    ProgressSaveService::SaveTotalLevelsCompleted(DisplayLevelNumber());
    // Raised last, so listeners find the board, the camera and the countdown ready.
    OnLevelLoaded(CurrentIndex());
}

void GameController::FollowLevel() {
    _levelSubscriptions.push_back(
        _currentLevelModel->OnLevelCompleted.Subscribe(this, &GameController::HandleLevelCompleted));
    _levelSubscriptions.push_back(_currentLevelModel->OnBallDispensed.Subscribe(
        [this](const auto& piece, const auto& dispenser, Cell, const BallConfig& ball) {
            // The subscription can outlast the model within a win, hence the check.
            if (_currentLevelModel) PieceAbsorption::Serve(*_settings.levelSpawner, *piece, *dispenser, ball);
        }));
    // The pieces come from the board just spawned, so their controllers are added anew with each
    // level.
    for (PieceView* piece : _settings.levelSpawner->ActivePieces()) {
        auto& input = piece->Object().Add<PieceInputController>();
        input.Initialize(*_settings.levelSpawner);
        _levelSubscriptions.push_back(input.OnDragBegan.Subscribe(this, &GameController::HandleDragBegan));
        _levelSubscriptions.push_back(input.OnDragEnded.Subscribe(this, &GameController::HandleDragEnded));
    }
}

void GameController::OnUpdate() {
    if (!_currentLevelModel) return;
    // Ticks before the checks below, so dispensing goes on while the countdown is paused, expired
    // or not used.
    if (const auto gate = _currentLevelModel->DispenseGate()) gate->Tick(Clock::Get().Time());
    if (!_levelTimer.IsArmed() || _isLeft || IsWinPending()) return;
    _levelTimer.Tick(float(Clock::Get().DeltaTime()));
    // The level stays loaded after a loss and the timer stays expired. The flag keeps the loss
    // from being handled again in each frame.
    if (_levelTimer.IsExpired() && !_levelEndedByTimer) HandleLevelTimerExpired();
}

// The countdown pauses while balls in flight or closing pieces may still win the level.
bool GameController::IsWinPending() const {
    return _currentLevelModel->IsVictoryPending() ||
           std::ranges::any_of(_settings.levelSpawner->ActivePieces(), &PieceView::HasPendingBallAnimations);
}

void GameController::HandleDragBegan(PieceView& piece) {
    // The start of the countdown is announced before the drag that caused it.
    if (_levelTimer.TryBeginOnFirstStep()) {
        SendLevelEvent(AnalyticEvents::LevelTimerStarted);
        OnLevelTimerStarted();
    }
    OnPieceDragBegan(piece);
}

void GameController::HandleDragEnded(PieceView& piece) {
    OnPieceDragEnded(piece);
    // Raised after OnPieceDragEnded, so its listeners still see the old count; the first finished
    // drag is published as move 1.
    ++_moveCount;
    PublishMove(MoveOutcome::None);
}

void GameController::PublishMove(MoveOutcome outcome) {
    _router->Publish(MoveCommand{.levelId = CurrentLevelId(), .moveCount = _moveCount, .outcome = outcome});
}

// The player may still be dragging an obstacle. Its drag is ended first: a move after the win would count
// towards the next attempt.
void GameController::HandleLevelCompleted() {
    // Must precede clearing the subscriptions: the drag that this ends is still counted as a move
    // of this attempt.
    SetAllPieceInput(false);
    _levelEndedByTimer = false;
    _levelTimer.StopForLevelComplete();
    _levelSubscriptions.clear();
    // From here on OnUpdate does nothing and HasLevel is false, also for the listeners below.
    _currentLevelModel.reset();

    const double seconds = SecondsPlayed();
    // Rounds to hundredths: 12.3456 s becomes 1234.56, then 1235, then 12.35. GameEndCommand
    // carries the unrounded time.
    LevelStatModel report{.level = DisplayLevelNumber(),
                          .levelId = CurrentLevelId(),
                          .time = std::nearbyint(seconds * 100) / 100};
    // An exception in a listener must not keep the player on a board that is won.
    Guarded("GameController", [&] { OnReport(report); });
    // Sent after OnReport, whose listeners complete the report.
    _analytics->SendLevelEvent(AnalyticEvents::LevelFinished, report);
    PublishMove(MoveOutcome::Win);
    Guarded("GameController", [&] { OnLevelCompleted(); });
    _router->Publish(GameEndCommand{.levelData = _currentLevelData, .levelTime = float(seconds)});
}

// The level stays loaded: balls that dispensers still hand out can win it, and the player may be revived.
void GameController::HandleLevelTimerExpired() {
    // Set before the events, so that a listener may revive the level at once;
    // ApplyReviveBonusSeconds ignores calls without this flag.
    _levelEndedByTimer = true;
    SetAllPieceInput(false);
    SendLevelEvent(AnalyticEvents::LevelFail);
    PublishMove(MoveOutcome::Lose);
    OnLevelTimerExpired();
    OnReviveOffered();
}

void GameController::ApplyReviveBonusSeconds(int seconds) {
    // The flag is cleared right after, so a second call for the same loss adds no time.
    if (!_levelEndedByTimer) return;
    _levelEndedByTimer = false;
    _levelTimer.AddBonusSeconds(seconds);
    SetAllPieceInput(true);
    OnLevelRevived();
}

// A countdown that has started is left alone.
void GameController::HandleGameplayConfigChanged() {
    if (_currentLevelModel && !_levelTimer.HasFirstInteractionStarted()) ResetLevelTimer();
}

void GameController::ResetLevelTimer() {
    _levelTimer.Reset(_currentLevelData.duration, _gameplayConfig->IsLevelTimerModeEnabled());
}

void GameController::SendLevelEvent(std::string_view event) {
    _analytics->SendLevelEvent(event, DisplayLevelNumber(), CurrentLevelId());
}

double GameController::SecondsPlayed() const {
    // Runs from loading, not from the first drag, and doesn't subtract time spent on the home
    // screen or on a revive offer.
    return Clock::Get().Time() - _levelStartTime;
}

void GameController::SetAllPieceInput(bool enabled) {
    // Blocking twice keeps the one existing hold, so a single release is enough, for example after
    // a loss followed by leaving for the home screen.
    if (enabled)
        _hold.reset();
    else if (!_hold)
        _hold = _input->HoldPieces();
}

void GameController::RaiseLevelCompletedForDebug() {
    // Goes through the model's own event, so HandleLevelCompleted runs as for a real win.
    if (_currentLevelModel)
        _currentLevelModel->RaiseLevelCompletedForDebug();
    else
        Log::Warning("[GameController] There is no level to complete yet.");
}
