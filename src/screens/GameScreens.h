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

    void HandleSettingsScreen() { _navigation.OpenPopup("settings"); }
    void HandleLanguageScreen() { _navigation.OpenPopup("language"); }
    void HandleDailyMissions() { _navigation.OpenPopup("daily_missions"); }
    void HandleLuckyWheel() { _navigation.OpenPopup("lucky_wheel"); }
    // The break that runs, or the way to the next one.
    void HandleCoffeeBreak();

    // Something above the home screen asks for the next level.
    Event<> OnPlay;

private:
    Navigation& _navigation;
    CoffeeBreakService& _coffee;
};
