/*
 * Tick chooses one of two lists by whether the navigation has an active screen, and walks round it
 * with one Prepare call per half second of rest. _next is the place in the list, and _prepared
 * counts the calls since the last reset. Once the count equals the list's length, nothing more
 * happens until a view opens or the list changes.
 */
#include "app/views/ViewForesight.h"

#include "boosters/BoosterViews.h"
#include "engine/core/Clock.h"
#include "engine/device/Input.h"
#include "events/missions/DailyMissionsViews.h"
#include "events/season/SeasonViews.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/claims/ClaimChest.h"
#include "screens/SettingsPopup.h"
#include "screens/home/HomeScreen.h"
#include "screens/home/Wisdom.h"
#include "screens/level/LevelPopups.h"
#include "screens/win/WinScreen.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <span>
#include <utility>

// In the order in which they are likely to open.
constexpr const char* AfterLevel[] = {WinViewId,        HomeViewId,  WisdomProgressViewId, ChestOverlayViewId,
                                      ClaimChestViewId, PauseViewId, RestartViewId};
constexpr const char* FromHome[] = {ChestOverlayViewId, ClaimChestViewId, BoosterUnlockViewId,
                                    CalendarViewId,     LuckyWheelViewId, DailyMissionsViewId,
                                    SettingsViewId,     SeasonViewId};
constexpr double RestSeconds = 0.5;

ViewForesight::ViewForesight(NavigationTree& navigation) : _navigation(navigation) {
    // Leaves _next alone: if a view opens after three of seven calls, the round goes on with the
    // fourth entry and reaches the first three last.
    Listen(navigation.OnOpened, [this](const std::string&) { _prepared = 0; });
}

void ViewForesight::Tick() {
    const bool isHome = _navigation.TryGetActiveScreen().has_value();
    // _next must return to 0 with the change of list: index 7 is valid in FromHome but lies beyond
    // the seven entries of AfterLevel.
    if (std::exchange(_isHome, isHome) != isHome) _next = _prepared = 0;
    const auto likely = isHome ? std::span<const char* const>(FromHome) : AfterLevel;
    if (_prepared == likely.size()) return;
    const double now = Clock::Get().UnscaledTime();
    // Any input moves the start of the rest up to now, so the half second counts from the last
    // touch.
    if (_restsSince == 0 || !Input::Get().IsAtRest()) _restsSince = now;
    if (now - _restsSince < RestSeconds) return;
    _restsSince = now;
    _navigation.Prepare(likely[_next]);
    _next = (_next + 1) % likely.size();
    ++_prepared;
}
