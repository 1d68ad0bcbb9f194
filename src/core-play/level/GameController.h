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

// Runs the level that is being played: its loading, the countdown that some levels have, every move, the win
// or the loss. What follows a win is up to those who hear GameEndCommand.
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

    Event<LevelData&> OnLevelBeginning;  // its board is built next; who hears this may still change it
    Event<int> OnLevelLoaded;            // its CurrentIndex
    Event<LevelStatModel&> OnReport;     // it is won: who has counted something in it adds that
    Event<> OnLevelCompleted;
    Event<> OnLevelLeft;          // for home
    Event<> OnLevelRevived;       // a lost level goes on
    Event<> OnLevelTimerStarted;  // with the first drag
    Event<> OnLevelTimerExpired;  // the level is lost
    Event<> OnReviveOffered;      // all have heard of it, and what asked about the level is closing
    Event<PieceView&> OnPieceDragBegan;
    Event<PieceView&> OnPieceDragEnded;

    int CurrentIndex() const { return DisplayLevelNumber() - 1; }
    int DisplayLevelNumber() const;
    // As it was loaded last.
    const LevelData& CurrentLevelData() const { return _currentLevelData; }
    const std::string& CurrentLevelId() const { return _currentLevelData.levelId; }
    // The level that the player has reached, read anew. Nothing when there is none.
    std::optional<LevelData> CurrentLevel();

    // The countdown. It counts from the first drag on.
    bool IsLevelTimerArmed() const { return _levelTimer.IsArmed(); }
    bool IsLevelTimerCounting() const { return _levelTimer.IsCounting(); }
    float LevelTimerRemainingSeconds() const { return _levelTimer.RemainingSeconds(); }

    // Begins the level that the player has reached.
    void LoadNext();
    // The same without a word to analytics. When there is no level, the board stays as it is; tells whether
    // there was one.
    bool LoadCurrentLevel();
    void LoadLevel(LevelData level);
    // Begins the level anew.
    void ResetLevel();
    // The same for a player who has asked for it: an ad may come first.
    Task<> RestartAfterAd();
    // Leaves the level for the screen between levels. It stays as it is below.
    void HandleHomeScreen();
    // Gives more time to a player whose time has run out.
    void ApplyReviveBonusSeconds(int seconds);

    // Moves the player on to the next level.
    void ForceNext();
    void RaiseLevelCompletedForDebug();

    // The level's own hold on its pieces; it ends when a level is loaded.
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
    std::shared_ptr<LevelModel> _currentLevelModel;  // none after a win
    std::vector<Subscription> _levelSubscriptions;
    double _levelStartTime = 0;
    int _moveCount = 0;
    LevelTimerSession _levelTimer;
    bool _levelEndedByTimer = false;
    bool _isLeft = false;
    BoardInput::Hold _hold;
};
