#include "core-play/level/GameController.h"

#include "board-views/DispenserView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/drag/BallComboTracker.h"
#include "core-play/drag/PieceInputController.h"
#include "core-play/level/GameCamera.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <algorithm>

void GameController::Inject(Resolver& services) {
    services.Fill(_progression);
    services.Fill(_levelDataDecoder);
}

int GameController::DisplayLevelNumber() const {
    return _progression->GetCurrentLevelNumber();
}

std::optional<LevelData> GameController::CurrentLevel() {
    const auto info = _progression->GetCurrentLevelData();
    if (!info || !info.Value()->layout) return std::nullopt;
    auto level = _levelDataDecoder->TryDecode(*info.Value()->layout);
    if (!level) return std::nullopt;
    level->levelId = info.Value()->id.ToString();
    level->difficulty = info.Value()->difficulty;
    if (const auto& restriction = info.Value()->restriction)
        level->duration = int(std::chrono::duration_cast<std::chrono::seconds>(restriction->time).count());
    return level;
}

void GameController::LoadCurrentLevel() {
    if (auto level = CurrentLevel())
        LoadLevel(std::move(*level));
    else
        Log::Error("[GameController] Cannot load level: {}.", EnumName(LevelError::LevelNotCached));
}

void GameController::ResetLevel() {
    if (auto level = CurrentLevel()) LoadLevel(std::move(*level));
}

void GameController::ForceNext() {
    _progression->SetLevelCompleted();
    LoadCurrentLevel();
}

void GameController::LoadLevel(LevelData level) {
    _levelSubscriptions.clear();
    BallComboTracker::Get().Reset();

    _currentLevelData = std::move(level);
    const BoardContext board(_currentLevelData.width, _currentLevelData.height, _settings.cellSize,
                             _settings.origin, _settings.velmoraStyleScale);
    _settings.levelSpawner->SpawnFromLevel(_currentLevelData, board);
    _currentLevelModel = _settings.levelSpawner->GetLevelModel();
    if (!_currentLevelModel) return;
    _settings.gameCamera->AdjustCameraToFitGrid(_currentLevelData, board);
    FollowLevel();
    OnLevelLoaded(CurrentIndex());
}

void GameController::FollowLevel() {
    _levelSubscriptions.push_back(
        _currentLevelModel->OnLevelCompleted.Subscribe(this, &GameController::HandleLevelCompleted));
    _levelSubscriptions.push_back(_currentLevelModel->OnBallDispensed.Subscribe(
        [this](const auto& piece, const auto& dispenser, Cell, const CatConfig& ball) {
            HandleBallDispensed(*piece, dispenser, ball);
        }));
    for (PieceView* piece : _settings.levelSpawner->ActivePieces()) {
        auto& input = piece->Input();
        _levelSubscriptions.push_back(
            input.OnDragBegan.Subscribe([this](PieceView& dragged) { OnPieceDragBegan(dragged); }));
        _levelSubscriptions.push_back(
            input.OnDragEnded.Subscribe([this](PieceView& dragged) { OnPieceDragEnded(dragged); }));
    }
}

void GameController::OnUpdate() {
    if (!_currentLevelModel || !_currentLevelModel->DispenseGate()) return;
    _currentLevelModel->DispenseGate()->Tick(Clock::Get().Time());
}

void GameController::HandleBallDispensed(const PieceModel& piece,
                                         const std::shared_ptr<DispenserModel>& dispenser,
                                         const CatConfig& ball) {
    if (!_currentLevelModel) return;
    const auto& dispensers = _settings.levelSpawner->ActiveDispensers();
    const auto& pieces = _settings.levelSpawner->ActivePieces();
    const auto from = std::ranges::find(dispensers, dispenser, &DispenserView::GetModel);
    const auto to =
        std::ranges::find_if(pieces, [&](const PieceView* view) { return view->GetModel().get() == &piece; });
    const auto gate = _currentLevelModel->DispenseGate();
    if (from != dispensers.end() && to != pieces.end() && (*to)->Input().AbsorbFromDispenser(**from, ball))
        dispenser->TryPop();
    else if (gate)
        gate->ForceBeginPowerUpDispense(*dispenser);
}

void GameController::HandleLevelCompleted() {
    // The last events of the level still reach their listeners.
    _currentLevelModel.reset();
    OnLevelCompleted();
    SetAllPieceInput(false);
}

void GameController::SetAllPieceInput(bool enabled) {
    for (PieceView* piece : std::vector(_settings.levelSpawner->ActivePieces()))
        enabled ? piece->Input().EnableInput() : piece->Input().DisableInput();
}

void GameController::RaiseLevelCompletedForDebug() {
    if (_currentLevelModel)
        _currentLevelModel->RaiseLevelCompletedForDebug();
    else
        Log::Warning(
            "[GameController] Автокомплит: нет активной модели уровня (запустите Play и дождитесь "
            "загрузки).");
}
