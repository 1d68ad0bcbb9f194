#include "app/views/GameViews.h"

#include "boosters/BoosterViews.h"
#include "events/season/SeasonViews.h"
#include "screens/NoInternetPopup.h"
#include "screens/SettingsPopup.h"
#include "screens/home/HomeScreen.h"
#include "screens/level/LevelPopups.h"
#include "screens/tutorials/FeatureTutorials.h"

std::vector<ViewEntry> GameViews() {
    return {
        HomeScreen(),       PausePopup(),           RestartPopup(),    RevivePopup(),
        FeatureCardPopup(), FeatureCardAboveHome(), HardLevelPopup(),  BoosterUnlockPopup(),
        SettingsPopup(),    LanguagePopup(),        NoInternetPopup(), SeasonPopup(),
    };
}
