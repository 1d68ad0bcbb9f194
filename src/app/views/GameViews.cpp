#include "app/views/GameViews.h"

#include "boosters/BoosterViews.h"
#include "events/missions/DailyMissionsViews.h"
#include "rewards/RewardsInstaller.h"
#include "screens/NoInternetPopup.h"
#include "screens/SettingsPopup.h"
#include "screens/home/HomeScreen.h"
#include "screens/level/LevelPopups.h"
#include "screens/tutorials/FeatureTutorials.h"

std::vector<ViewEntry> GameViews() {
    std::vector<ViewEntry> views{
        HomeScreen(),       PausePopup(),           RestartPopup(),    RevivePopup(),
        FeatureCardPopup(), FeatureCardAboveHome(), HardLevelPopup(),  BoosterUnlockPopup(),
        SettingsPopup(),    LanguagePopup(),        NoInternetPopup(), DailyMissionsPopup(),
    };
    for (auto& more : {RewardViews()}) views.insert(views.end(), more.begin(), more.end());
    return views;
}
