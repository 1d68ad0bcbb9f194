#pragma once

#include "engine/core/Event.h"
#include "ui-framework/navigation/Navigation.h"

class CoffeeBreakService;

// The screens that any part of the game opens over everything that is played. They stay when what lies below
// changes.
class GameScreens final {
public:
    GameScreens(Navigation& navigation, CoffeeBreakService& coffee)
        : _navigation(navigation), _coffee(coffee) {}

    void HandleSettingsScreen();
    void HandleLanguageScreen();
    void HandleDailyMissions();
    void HandleLuckyWheel();
    // The break that runs, or the way to the next one.
    void HandleCoffeeBreak();

    // Something above the home screen asks for the next level.
    Event<> OnPlay;

private:
    Navigation& _navigation;
    CoffeeBreakService& _coffee;
};
