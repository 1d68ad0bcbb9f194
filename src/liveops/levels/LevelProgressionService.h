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

// Keeps the player's progress on the device, with the latest window of levels that the backend has sent.
// Levels outside the window come from those baked into the game configuration, so that a fresh install plays
// without a connection.
class LevelProgressionService final : public ILevelProgressionService, public ISessionStartListener {
public:
    LevelProgressionService(std::string_view folder, StorageFactory& storages,
                            IConfigProvider<SharedGameConfig>& gameConfig, VantricClient& client);

    void SetLevelCompleted() override;
    int GetCurrentLevelNumber() const override;
    Level GetCurrentLevelData() override;
    Level GetBakedLevelData() override;
    Levels GetUpcomingLevels() override;
    Levels GetPreviousLevels() override;

    // For whoever tests the game: any number will do.
    void SetCurrentLevelNumber(int number);

    void OnSessionStarted() override { SyncLevels(); }

private:
    // Levels in a row, with the place of the current one among them.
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
