/*
 * Gathers the entries of the game's views into one list, each made by a function from the header
 * of its feature. A view is in the list only if it has a line here, so a new one needs its include
 * and its line. The entries don't depend on each other in this code; each is simply made in turn.
 */
#include "app/views/GameViews.h"

#include "boosters/BoosterUseTutorialController.h"
#include "boosters/BoosterViews.h"
#include "events/collect/CollectEventViews.h"
#include "events/missions/DailyMissionsViews.h"
#include "events/season/SeasonViews.h"
#include "retention/bonus/BeginnerBonusViews.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/coffee/CoffeeBreakViews.h"
#include "retention/pack/DailyRewardViews.h"
#include "retention/rating/RateUsModel.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/claims/ClaimChest.h"
#include "screens/NoInternetPopup.h"
#include "screens/SettingsPopup.h"
#include "screens/home/HomeScreen.h"
#include "screens/home/Wisdom.h"
#include "screens/level/LevelPopups.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "screens/tutorials/HardLevelCard.h"
#include "screens/win/LevelCompleteScreen.h"
#include "screens/win/WinScreen.h"

// Each call makes the entries anew and returns them by value, so the result belongs to the caller.
// The braces form an initializer list, from which the vector copies its elements; a ViewEntry must
// therefore stay copyable.
std::vector<ViewEntry> GameViews() {
    // clang-format off
    return {
        HomeScreen(),
        PausePopup(),
        RestartPopup(),
        RevivePopup(),
        FeatureCardPopup(),
        FeatureCardAboveHome(),
        HardLevelPopup(),
        BoosterUnlockPopup(),
        BoosterUsePopup(),
        SettingsPopup(),
        LanguagePopup(),
        NoInternetPopup(),
        WinScreen(),
        PlainWinScreen(),
        LevelCompleteScreen(),
        WisdomProgressPopup(),
        SeasonPopup(),
        CalendarPopup(),
        MissedDayPopup(),
        DailyMissionsPopup(),
        BeginnerBonusPopup(),
        RateUsPopup(),
        LuckyWheelPopup(),
        DailyRewardPopup(),
        CoffeeEarnPopup(),
        CoffeeBreakPopup(),
        CollectEventPopup(),
        CollectEventStartPopup(),
        CollectEventInfoPopup(),
        ClaimChestPopup(),
        ChestOverlayPopup(),
        SeasonMilestonePopup(),
    };
    // clang-format on
}
