/*
 * Decides when the calendar may open and runs its popups one after another. The icon's Open and
 * the automatic TryAutoOpenDailyLogin both lead to Show, which holds _isOpen for its whole run, so
 * CanOpen turns down further requests meanwhile. Calendar state isn't kept here but read anew from
 * DailyLoginService for each decision.
 */
#include "retention/calendar/WeeklyLoginModule.h"

#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/DailyLoginService.h"
#include "ui-framework/navigation/Navigation.h"

WeeklyLoginModule::WeeklyLoginModule(DailyLoginService& login, IFeaturesModel& features,
                                     Navigation& navigation)
    : _login(login), _features(features), _navigation(navigation) {
    Listen(login.OnStateChanged, [this] { OnChanged(); });
}

LobbyIconState WeeklyLoginModule::GetState() const {
    const DailyLoginSnapshot calendar = _login.Read();
    return {.isShown = calendar.isEnabled, .hasNews = calendar.HasActionableReward()};
}

bool WeeklyLoginModule::CanOpen() const {
    const auto feature = _features.GetFeature(Id());
    return !_isOpen && feature && feature.Value().isUnlocked && _login.Read().isEnabled;
}

static bool MayOpenByItself(const DailyLoginSnapshot& calendar) {
    return calendar.autoOpenMode == DailyLoginAutoOpenMode::Always ||
           (calendar.autoOpenMode == DailyLoginAutoOpenMode::AfterFirstClaim && calendar.hasEverClaimed);
}

bool WeeklyLoginModule::WantsToOpen() const {
    const DailyLoginSnapshot calendar = _login.Read();
    return CanOpen() && calendar.HasActionableReward() && !calendar.wasOpenedToday &&
           MayOpenByItself(calendar);
}

void WeeklyLoginModule::TryAutoOpenDailyLogin(double afterSeconds, CancellationToken token) {
    if (WantsToOpen()) Show(afterSeconds, std::move(token)).Forget();
}

void WeeklyLoginModule::Open() {
    if (CanOpen()) Show(0, {}).Forget();
}

Task<> WeeklyLoginModule::Show(double afterSeconds, CancellationToken token) {
    // Clears the flag however the coroutine ends, be it by the early return or by an exception. If
    // it stayed set, CanOpen would refuse from then on.
    struct Opened {
        bool& isOpen;
        explicit Opened(bool& flag) : isOpen(flag) { isOpen = true; }
        ~Opened() { isOpen = false; }
    };
    const Opened opened(_isOpen);
    if (afterSeconds > 0) co_await Seconds(afterSeconds, std::move(token));
    do {
        // Marked before any popup, so a dismissed missed day popup also uses up today's automatic
        // opening.
        _login.MarkAutoOpenedToday();
        if (_login.Read().isLapsePending) {
            co_await _navigation.OpenPopupAsync(MissedDayViewId);
            if (_login.Read().isLapsePending) co_return;  // closed without a decision
        }
        // OpenAnew asks for one more round, which checks for a lapse first; the exchange clears
        // the request so that it doesn't repeat.
        co_await _navigation.OpenPopupAsync(CalendarViewId);
    } while (std::exchange(_opensAnew, false));
}
