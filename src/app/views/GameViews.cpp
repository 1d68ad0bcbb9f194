#include "app/views/GameViews.h"

#include "screens/NoInternetPopup.h"
#include "screens/SettingsPopup.h"
#include "screens/home/HomeScreen.h"
#include "screens/level/LevelPopups.h"

std::vector<ViewEntry> GameViews() {
    return {
        HomeScreen(),    PausePopup(),    RestartPopup(),    RevivePopup(),
        SettingsPopup(), LanguagePopup(), NoInternetPopup(),
    };
}
