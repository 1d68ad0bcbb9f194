#include "screens/GameScreens.h"

#include "events/missions/DailyMissionsViews.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/coffee/CoffeeBreakViews.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "screens/SettingsPopup.h"

void GameScreens::HandleSettingsScreen() {
    _navigation.OpenPopup(SettingsViewId);
}

void GameScreens::HandleLanguageScreen() {
    _navigation.OpenPopup(LanguageViewId);
}

void GameScreens::HandleDailyMissions() {
    _navigation.OpenPopup(DailyMissionsViewId);
}

void GameScreens::HandleLuckyWheel() {
    _navigation.OpenPopup(LuckyWheelViewId);
}

void GameScreens::HandleCoffeeBreak() {
    if (_coffee.IsEnabled())
        _navigation.OpenPopup(_coffee.IsBreakActive() ? CoffeeBreakViewId : CoffeeEarnViewId);
}
