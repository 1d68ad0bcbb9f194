/*
 * Opens popups above the gameplay by passing their view ids to the navigation. Settings, language,
 * missions and wheel open unconditionally, while the daily reward and coffee break first ask their
 * feature or service whether there is anything to show.
 */
#include "screens/GameScreens.h"

#include "events/missions/DailyMissionsViews.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/coffee/CoffeeBreakViews.h"
#include "retention/pack/DailyRewardViews.h"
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

// The feature counts as enabled if the game configuration doesn't contain it.
void GameScreens::HandleDailyReward() {
    const auto feature = _features.GetFeature(FeatureIds::DailyReward);
    const bool isOn = !feature || (feature.Value().isEnabled && feature.Value().isUnlocked);
    // A feature that is on isn't enough: without a pack configuration the request ends here and no
    // popup opens.
    if (isOn && _pack.GetConfig()) _navigation.OpenPopup(PackRewardViewId);
}

void GameScreens::HandleCoffeeBreak() {
    // While the coffee break is disabled the call does nothing, so callers needn't check first.
    if (_coffee.IsEnabled())
        _navigation.OpenPopup(_coffee.IsBreakActive() ? CoffeeBreakViewId : CoffeeEarnViewId);
}
