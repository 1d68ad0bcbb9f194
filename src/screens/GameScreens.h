#pragma once

#include "engine/core/Event.h"
#include "ui-framework/navigation/Navigation.h"

class CoffeeBreakService;

// Opens screens above the gameplay from any part of the game. They stay open when the view below changes.
class GameScreens final {
public:
    GameScreens(Navigation& navigation, CoffeeBreakService& coffee)
        : _navigation(navigation), _coffee(coffee) {}

    void HandleSettingsScreen();
    void HandleLanguageScreen();
    void HandleDailyMissions();
    void HandleLuckyWheel();
    // Shows the running break, or the popup that earns the next one.
    void HandleCoffeeBreak();

    // Raised when a view above the home screen starts the next level.
    Event<> OnPlay;

private:
    Navigation& _navigation;
    CoffeeBreakService& _coffee;
};
