/*
 * Decides when the calendar may open and runs its popups in order. Opening by itself adds
 * conditions of its own and then goes through Open(), which checks that the feature is unlocked
 * and enabled. Show() puts the popup for a missed day before the calendar and repeats both if a
 * new opening was requested meanwhile.
 */
#include "retention/calendar/DailyCalendar.h"

#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/DailyLoginService.h"
#include "ui-framework/navigation/Navigation.h"

constexpr double AutoOpenDelay = 1.4;

DailyCalendar::DailyCalendar(DailyLoginService& login, IFeaturesModel& features, Navigation& navigation)
    : _login(login), _features(features), _navigation(navigation) {
    Listen(login.OnStateChanged, [this] { OnChanged(); });
}

LobbyIconState DailyCalendar::GetState() const {
    const DailyLoginSnapshot calendar = _login.Read();
    return {.isShown = calendar.isEnabled, .hasNews = calendar.HasNews()};
}

bool DailyCalendar::IsUnlocked() const {
    const auto feature = _features.GetFeature(Id());
    return feature && feature.Value().isUnlocked;
}

static bool MayOpenByItself(const DailyLoginSnapshot& calendar) {
    return calendar.autoOpenMode == DailyLoginAutoOpenMode::Always ||
           (calendar.autoOpenMode == DailyLoginAutoOpenMode::AfterFirstClaim && calendar.hasEverClaimed);
}

void DailyCalendar::TryOpenByItself() {
    const DailyLoginSnapshot calendar = _login.Read();
    if (calendar.HasNews() && !calendar.wasOpenedToday && MayOpenByItself(calendar)) Open();
}

Task<> DailyCalendar::TryOpenByItselfLater(CancellationToken token) {
    if (!IsUnlocked()) co_return;
    // The state is read after the delay, so a calendar opened or claimed meanwhile isn't opened
    // again.
    co_await Seconds(AutoOpenDelay, std::move(token));
    TryOpenByItself();
}

void DailyCalendar::Open() {
    if (!_isOpen && IsUnlocked() && _login.Read().isEnabled) Show().Forget();
}

Task<> DailyCalendar::Show() {
    // Clears the flag however the coroutine ends, including early returns and exceptions.
    // Otherwise Open() would refuse from then on.
    struct Opened {
        bool& isOpen;
        explicit Opened(bool& flag) : isOpen(flag) { isOpen = true; }
        ~Opened() { isOpen = false; }
    };
    const Opened opened(_isOpen);
    do {
        _login.MarkOpenedToday();
        if (_login.Read().isLapsePending) {
            co_await _navigation.OpenPopupAsync(MissedDayViewId);
            if (_login.Read().isLapsePending) co_return;  // he hasn't decided
        }
        // The flag is tested once the popup has closed, and cleared by the same step, so one
        // request causes one repetition.
        co_await _navigation.OpenPopupAsync(CalendarViewId);
    } while (std::exchange(_opensAnew, false));
}
