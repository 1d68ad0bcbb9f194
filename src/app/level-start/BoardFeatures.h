/*
 * Declares the link between board events and the features that react to them. Initialize()
 * subscribes, Dispose() ends the subscriptions, and Begin() runs in between, when the start-up
 * reports that the splash is about to hide.
 */
#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

class BoosterManager;
class CollectEventLevelSession;
class WeeklyLoginModule;
class DeeplinkController;
class GameController;
class HomeScreenEntryState;
class IFeaturesModel;
class Navigation;
class SeasonService;
class ServiceQueueManager;

// Connects the board with the features around it, so that the board depends on none of them.
class BoardFeatures final : public IInitializable, public IDisposable, public EventListener {
public:
    BoardFeatures(GameController& game, ServiceQueueManager& start, SeasonService& season,
                  CollectEventLevelSession& gems, BoosterManager& boosters, IFeaturesModel& features,
                  WeeklyLoginModule& calendar, HomeScreenEntryState& home, Navigation& navigation,
                  DeeplinkController& links);

    void Initialize() override;
    void Dispose() override { StopListening(); }

private:
    // Releases the held link and chooses the first screen. Runs from the start-up event, not from
    // Initialize(), as levels and screens must be ready to open.
    void Begin();

    GameController& _game;
    ServiceQueueManager& _start;
    SeasonService& _season;
    CollectEventLevelSession& _gems;
    BoosterManager& _boosters;
    IFeaturesModel& _features;
    WeeklyLoginModule& _calendar;
    HomeScreenEntryState& _home;
    Navigation& _navigation;
    // Its Release() is called by Begin(), which makes this class decide when links take effect.
    DeeplinkController& _links;
};
