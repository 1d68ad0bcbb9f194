#pragma once

#include "engine/core/Event.h"
#include "framework/config/IConfigProvider.h"
#include "framework/storage/IStorage.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/session/SessionListeners.h"

#include <optional>

class StorageFactory;
class VantricClient;
struct LevelProgressionLevelsResponse;
struct SharedGameConfig;

// Stores the player's progress and the latest window of levels from the backend. Levels outside the window
// come from the game configuration, so a fresh install can be played without a connection.
class LevelProgressionService final : public ILevelProgressionService,
                                      public ILevelProgressionServiceDebug,
                                      public ISessionStartListener {
public:
    LevelProgressionService(std::string_view folder, StorageFactory& storages,
                            IConfigProvider<SharedGameConfig>& gameConfig, VantricClient& client);

    void SetLevelCompleted() override;
    int GetCurrentLevelNumber() const override;
    Level GetCurrentLevelData() override;
    Level GetBakedLevelData() override;
    Levels GetUpcomingLevels() override;
    Levels GetPreviousLevels() override;

    void SetCurrentLevelNumber(int number) override;
    void OnSessionStarted() override { SyncLevels(); }

private:
    // Consecutive levels, with the index of the current one.
    struct Row {
        const LevelInfos& levels;
        std::size_t current;
    };

    void SyncLevels();
    void OnLevelsResponse(const LevelProgressionLevelsResponse& response);

    const LevelProgressionState& State() const;
    const LevelProgressionLevelsData& Window() const;
    const LevelInfos& BakedLevels();
    std::optional<Row> RowWithCurrentLevel();

    std::unique_ptr<IStorage<std::shared_ptr<const LevelProgressionState>>> _progressionState;
    std::unique_ptr<IStorage<std::shared_ptr<const LevelProgressionLevelsData>>> _latestLevelsData;
    IConfigProvider<SharedGameConfig>& _gameConfig;
    VantricClient& _client;
    std::optional<LevelInfos> _bakedLevels;
    Subscription _listening;
};
