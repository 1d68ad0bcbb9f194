#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Event.h"

#include <vector>

class BoosterManager;
class CollectEventLevel;
class DailyCalendar;
class DeeplinkController;
class GameController;
class HomeScreenEntryState;
class IFeaturesModel;
class SeasonService;
class ServiceQueueManager;

// Brings the board and the features around it together, so that the board needs to know none of them.
class BoardFeatures final : public IInitializable, public IDisposable {
public:
    BoardFeatures(GameController& game, ServiceQueueManager& start, SeasonService& season,
                  CollectEventLevel& gems, BoosterManager& boosters, IFeaturesModel& features,
                  DailyCalendar& calendar, HomeScreenEntryState& home, DeeplinkController& links);

    void Initialize() override;
    void Dispose() override { _listening.clear(); }

private:
    void Begin();

    GameController& _game;
    ServiceQueueManager& _start;
    SeasonService& _season;
    CollectEventLevel& _gems;
    BoosterManager& _boosters;
    IFeaturesModel& _features;
    DailyCalendar& _calendar;
    HomeScreenEntryState& _home;
    DeeplinkController& _links;
    std::vector<Subscription> _listening;
};
