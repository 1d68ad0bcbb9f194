#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/storage/IStorage.h"
#include "liveops/levels/LevelAttemptState.h"

#include <memory>
#include <string_view>

class ApplicationLifecycle;
class IAnalytics;
class ILevelProgressionService;
class JourneyService;
class StorageFactory;

// Reports the start and the end of every attempt at a level. An attempt starts with its first move. It is
// stored, so an interrupted one is reported as abandoned when the next one starts, even after a restart. Only
// a crash loses the moves since the first one.
class LevelProgressionAnalyticsController final : public IRouteHandler,
                                                  public IDisposable,
                                                  public EventListener {
public:
    LevelProgressionAnalyticsController(std::string_view path, IAnalytics& analytics,
                                        StorageFactory& storages, ILevelProgressionService& levels,
                                        JourneyService& journeys, ApplicationLifecycle& lifecycle);

    void MapRoutes(Routes& routes) override;
    void Dispose() override { Save(); }

private:
    void On(const MoveCommand& move);
    void Save() { _state->Save(_state->Load()); }
    void Begin(GameRunRecord& run, const MoveCommand& move);
    void CountAttempt(GameRunRecord& run, GameMode mode);
    void SendStart(const GameRunRecord& run, GameMode mode);
    void SendEnd(const GameRunRecord& run, GameMode mode, std::string_view result);

    IAnalytics& _analytics;
    ILevelProgressionService& _levels;
    JourneyService& _journeys;
    std::unique_ptr<IStorage<LevelAttemptState>> _state;
};
