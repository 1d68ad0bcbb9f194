#pragma once

#include "engine/container/EntryPoints.h"
#include "framework/storage/IStorage.h"
#include "liveops/levels/LevelAttemptState.h"

#include <memory>
#include <string_view>

class IAnalytics;
class ILevelProgressionService;
class JourneyService;
class StorageFactory;

// Reports the start and the end of every attempt at a level. An attempt starts with its first move. It is
// stored, so an interrupted one is reported as abandoned when the next one starts, even after a restart.
class LevelProgressionAnalyticsController final : public IRouteHandler {
public:
    LevelProgressionAnalyticsController(std::string_view path, IAnalytics& analytics,
                                        StorageFactory& storages, ILevelProgressionService& levels,
                                        JourneyService& journeys);

    void MapRoutes(Routes& routes) override;

private:
    void On(const MoveCommand& move);
    void Begin(GameRunRecord& run, const MoveCommand& move);
    void CountAttempt(GameRunRecord& run, GameMode mode);
    void SendStart(const GameRunRecord& run, GameMode mode);
    void SendEnd(const GameRunRecord& run, GameMode mode, std::string_view result);

    IAnalytics& _analytics;
    ILevelProgressionService& _levels;
    JourneyService& _journeys;
    std::unique_ptr<IStorage<LevelAttemptState>> _state;
};
