#pragma once

#include "core-play/board/BoardInput.h"
#include "core-play/level/LevelTimerSession.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec3.hpp>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AdsManager;
class AnalyticsManager;
class GameCamera;
class GameplayConfigService;
class ILevelDataDecoder;
class ILevelProgressionService;
class LevelModel;
class LevelSpawner;
class PieceView;
class Router;
struct LevelStatModel;
enum class MoveOutcome;

// Runs the current level: loading, the optional countdown, moves, win and loss. What follows a win is left to
// the subscribers of GameEndCommand.
class GameController final : public Component {
public:
    struct Settings {
        Ref<LevelSpawner> levelSpawner;
        Ref<GameCamera> gameCamera;
        glm::vec3 origin{0};
        float cellSize = 1;
        bool velmoraStyleScale = true;
    };
    explicit GameController(Settings settings) : _settings(std::move(settings)) {}

    Event<LevelData&> OnLevelBeginning;  // before its board is built; listeners may still change it
    Event<int> OnLevelLoaded;            // its CurrentIndex
    Event<LevelStatModel&> OnReport;     // after a win; listeners add what they have counted
    Event<> OnLevelCompleted;
    Event<> OnLevelLeft;          // for the home screen
    Event<> OnLevelRevived;       // a lost level continues
    Event<> OnLevelTimerStarted;  // with the first drag
    Event<> OnLevelTimerExpired;  // the level is lost
    Event<> OnReviveOffered;      // after OnLevelTimerExpired, when popups about the level are closing
    Event<PieceView&> OnPieceDragBegan;
    Event<PieceView&> OnPieceDragEnded;

    int CurrentIndex() const { return DisplayLevelNumber() - 1; }
    int DisplayLevelNumber() const;
    bool HasLevel() const { return _currentLevelModel != nullptr; }
    // As it was loaded last.
    const LevelData& CurrentLevelData() const { return _currentLevelData; }
    const std::string& CurrentLevelId() const { return _currentLevelData.levelId; }
    // Decodes the level that the player has reached; empty when there is none.
    std::optional<LevelData> CurrentLevel();

    // The countdown starts with the first drag.
    bool IsLevelTimerArmed() const { return _levelTimer.IsArmed(); }
    bool IsLevelTimerCounting() const { return _levelTimer.IsCounting(); }
    float LevelTimerRemainingSeconds() const { return _levelTimer.RemainingSeconds(); }

    // Loads the level that the player has reached.
    void LoadNext();
    // The same without an analytics event. When there is no level, returns false and keeps the board.
    bool LoadCurrentLevel();
    void LoadLevel(LevelData level);
    // Restarts the level.
    void ResetLevel();
    // Restarts at the player's request; an ad may be shown first.
    Task<> RestartAfterAd();
    // Leaves the level for the home screen. Its board stays loaded.
    void HandleHomeScreen();
    bool IsLeft() const { return _isLeft; }
    // Continues a level that was lost to the countdown with more time; otherwise a no-op.
    void ApplyReviveBonusSeconds(int seconds);

    // Moves the player on to the next level.
    void ForceNext();
    void RaiseLevelCompletedForDebug();

    // Controls the level's own hold on the pieces, which loading a level releases.
    void SetAllPieceInput(bool enabled);

    void Inject(Resolver& services) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void FollowLevel();
    void HandleDragBegan(PieceView& piece);
    void HandleDragEnded(PieceView& piece);
    void PublishMove(MoveOutcome outcome);

    void HandleGameplayConfigChanged();
    void ResetLevelTimer();
    bool IsWinPending() const;
    void HandleLevelTimerExpired();
    void HandleLevelCompleted();
    void SendLevelEvent(std::string_view event);
    double SecondsPlayed() const;

    Settings _settings;
    ILevelProgressionService* _progression = nullptr;
    ILevelDataDecoder* _levelDataDecoder = nullptr;
    GameplayConfigService* _gameplayConfig = nullptr;
    AnalyticsManager* _analytics = nullptr;
    Router* _router = nullptr;
    AdsManager* _ads = nullptr;
    BoardInput* _input = nullptr;

    LevelData _currentLevelData;
    std::shared_ptr<LevelModel> _currentLevelModel;  // null after a win
    std::vector<Subscription> _levelSubscriptions;
    double _levelStartTime = 0;
    int _moveCount = 0;
    LevelTimerSession _levelTimer;
    bool _levelEndedByTimer = false;
    bool _isLeft = false;
    BoardInput::Hold _hold;
};
