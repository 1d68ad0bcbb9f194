#pragma once

#include "engine/core/Event.h"
#include "ui-framework/navigation/Navigation.h"

class CoffeeBreakService;
class IFeaturesModel;
class LiveOpsPackRewardConfigProvider;

// Opens screens above the gameplay from any part of the game. They stay open when the view below changes.
class GameScreens final {
public:
    GameScreens(Navigation& navigation, CoffeeBreakService& coffee, LiveOpsPackRewardConfigProvider& pack,
                IFeaturesModel& features)
        : _navigation(navigation), _coffee(coffee), _pack(pack), _features(features) {}

    void HandleSettingsScreen();
    void HandleLanguageScreen();
    void HandleDailyMissions();
    void HandleLuckyWheel();
    void HandleDailyReward();
    // Shows the running break, or the popup that earns the next one.
    void HandleCoffeeBreak();

    // Raised when a view above the home screen starts the next level.
    Event<> OnPlay;

private:
    Navigation& _navigation;
    CoffeeBreakService& _coffee;
    LiveOpsPackRewardConfigProvider& _pack;
    IFeaturesModel& _features;
};
