#pragma once

#include "ui-framework/navigation/Navigation.h"

// The screens that any part of the game opens over everything that is played. They stay when what lies below
// changes.
class GameScreens final {
public:
    explicit GameScreens(Navigation& navigation) : _navigation(navigation) {}

    void HandleSettingsScreen() { _navigation.OpenPopup("settings"); }
    void HandleLanguageScreen() { _navigation.OpenPopup("language"); }
    void HandleDailyMissions() { _navigation.OpenPopup("daily_missions"); }
    void HandleLuckyWheel() { _navigation.OpenPopup("lucky_wheel"); }

    // Something above the home screen asks for the next level.
    Event<> OnPlay;

private:
    Navigation& _navigation;
};
