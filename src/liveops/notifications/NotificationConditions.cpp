/*
 * Decides whether a notification condition is due on a given day and, if so, between which times
 * of that day. Each condition is a function from a question to an optional window, and a table
 * gives these functions their type names and repeat flags so that they can serve as check objects.
 * The lookup at the end tries registered checks before that table. The functions keep no state and
 * take the current time from the question, so equal questions get equal answers.
 */
#include "liveops/notifications/NotificationConditions.h"

#include <algorithm>

using Window = std::optional<NotificationTimeWindow>;

// The default window sets no limits, so the day is due at any time. std::nullopt means that the
// day isn't due at all.
static Window AnyTimeIf(bool isWanted) {
    return isWanted ? Window(std::in_place) : std::nullopt;
}

static Window Inactivity(const NotificationQuestion& ask) {
    // Only dates are compared: at 20:00 on 10 May with a duration of 48 hours, every day from 12
    // May on is due, from its beginning.
    return AnyTimeIf(ask.day >= (ask.now + ask.params.inactivity.inactivityDuration).Date());
}

static Window DailyGiftAvailable(const NotificationQuestion& ask) {
    const auto& gift = ask.features.dailyGift;
    if (!gift || !gift->isUnlocked) return std::nullopt;
    const DateTime next = ask.now + gift->untilNext;
    // At 20:00 with 6 hours to wait, the next gift comes at 02:00 tomorrow. Tomorrow's window then
    // opens at 02:00, later days are due at any time and today isn't due.
    if (gift->untilNext > TimeSpan::zero() && ask.day == next.Date())
        return NotificationTimeWindow{.start = next.TimeOfDay(), .end = 24h};
    // With nothing to wait for, today passes the date test, and only a gift already collected
    // today rules it out.
    return AnyTimeIf(ask.day >= next.Date() && (ask.day != ask.Today() || !gift->isCollectedToday));
}

static Window DailyChallengeNotDone(const NotificationQuestion& ask) {
    const auto& challenge = ask.features.dailyChallenge;
    // Completing today's challenge only settles today. Later days bring their own, so they stay
    // due.
    return AnyTimeIf(challenge && challenge->isUnlocked &&
                     (ask.day != ask.Today() || !challenge->isTodayCompleted));
}

static Window DailyChallengeRecover(const NotificationQuestion& ask) {
    const auto& challenge = ask.features.dailyChallenge;
    if (!challenge || !challenge->isUnlocked) return std::nullopt;
    // Each day depends on the challenge of the day before: today on yesterday's, tomorrow on
    // today's. For later days that challenge is still to come, so they count as due.
    if (ask.day == ask.Today()) return AnyTimeIf(!challenge->isYesterdayCompleted);
    return AnyTimeIf(ask.day != ask.Today() + 24h || !challenge->isTodayCompleted);
}

static Window StreakAtRisk(const NotificationQuestion& ask) {
    const auto& streak = ask.features.streak;
    if (!streak || !streak->isUnlocked) return std::nullopt;
    // A streak that was already retained today is next at risk tomorrow. Exactly one day can
    // match, and only if the streak is long enough.
    const DateTime dayAtRisk = streak->isRetainedToday ? ask.Today() + 24h : ask.Today();
    return AnyTimeIf(ask.day == dayAtRisk && streak->days >= ask.params.streak.minCount);
}

static Window JourneyStart(const NotificationQuestion& ask) {
    const auto& journey = ask.features.journey;
    if (!journey || !journey->isUnlocked) return std::nullopt;
    // A running journey counts only until its first level is played, and not on the day it ends.
    // Otherwise the next start is used, if one is set.
    const bool isRunning = journey->activeEnd.IsSet() && journey->levelsPlayed == 0 &&
                           ask.day >= journey->activeStart.Date() && ask.day < journey->activeEnd.Date();
    const DateTime start = isRunning ? journey->activeStart : journey->nextStart;
    if (!isRunning && (!start.IsSet() || ask.day < start.Date())) return std::nullopt;
    if (ask.day > start.Date()) return Window(std::in_place);
    // On the day of the start, the window opens at the start time. No time of day reaches 24h, so
    // that end cuts nothing off.
    return NotificationTimeWindow{.start = start.TimeOfDay(), .end = 24h};
}

static Window JourneyEndingSoon(const NotificationQuestion& ask) {
    const auto& journey = ask.features.journey;
    const JourneyParams& params = ask.params.journeyEnd;
    if (!journey || !journey->isUnlocked || journey->levelsRemaining == 0 ||
        ask.day > journey->activeEnd.Date())
        return std::nullopt;
    // Both level limits are off when they are zero or less.
    if (params.maxLevelsRemaining > 0 && journey->levelsRemaining > params.maxLevelsRemaining)
        return std::nullopt;
    if (params.minLevelsPlayed > 0 && journey->levelsPlayed < params.minLevelsPlayed) return std::nullopt;

    // The day to notify is that of the latest allowed time, which can be before the day of the
    // end: an end at 01:00 on 10 May less 3 hours gives 9 May, until 22:00.
    const DateTime latest = journey->activeEnd - params.minTimeBeforeEnd;
    if (ask.day != latest.Date()) return std::nullopt;
    NotificationTimeWindow window{.end = latest.TimeOfDay()};
    if (params.minDurationSinceLastPlay > TimeSpan::zero()) {
        const DateTime earliest = journey->lastPlayed + params.minDurationSinceLastPlay;
        // If the wait since the last play ends on a later day, no time is left. If it ends on this
        // day, the window opens then, and if it ended before, the start stays unlimited.
        if (ask.day < earliest.Date()) return std::nullopt;
        if (ask.day == earliest.Date()) window.start = earliest.TimeOfDay();
    }
    // The two limits are computed independently and can cross: a wait until 21:00 and a latest
    // time of 18:00 leave nothing.
    const bool isEmpty = window.end != TimeSpan::zero() && window.start >= window.end;
    return isEmpty ? std::nullopt : Window(window);
}

namespace {

// Adapts a condition function to the check interface. The type is kept as a view, so its text must
// outlive the object, as string literals do.
class BuiltInCheck final : public INotificationConditionCheck {
public:
    BuiltInCheck(std::string_view type, bool repeatsDaily,
                 Window (*shouldNotify)(const NotificationQuestion&))
        : _type(type), _repeatsDaily(repeatsDaily), _shouldNotify(shouldNotify) {}

    std::string_view ConditionType() const override { return _type; }
    bool RepeatDaily() const override { return _repeatsDaily; }
    Window ShouldNotify(const NotificationQuestion& question) const override {
        return _shouldNotify(question);
    }

private:
    std::string_view _type;
    bool _repeatsDaily;
    Window (*_shouldNotify)(const NotificationQuestion&);
};

// The flag tells whether a type may be placed on several days of one plan. Inactivity, for
// example, matches every day after its first but should be placed once.
const BuiltInCheck BuiltInChecks[] = {
    {"Inactivity", false, &Inactivity},
    {"DailyGiftAvailable", true, &DailyGiftAvailable},
    {"DailyChallengeNotDone", true, &DailyChallengeNotDone},
    {"DailyChallengeRecover", true, &DailyChallengeRecover},
    {"StreakAtRisk", false, &StreakAtRisk},
    {"JourneyStart", false, &JourneyStart},
    {"JourneyEndingSoon", false, &JourneyEndingSoon},
};

}  // namespace

const INotificationConditionCheck* FindConditionCheck(std::string_view type,
                                                      const NotificationConditionChecks& registered) {
    // Searched from the back, so that among registered checks of the same type the last one wins.
    for (auto check = registered.rbegin(); check != registered.rend(); ++check)
        if ((*check)->ConditionType() == type) return *check;
    const auto builtIn = std::ranges::find(BuiltInChecks, type, &BuiltInCheck::ConditionType);
    return builtIn == std::end(BuiltInChecks) ? nullptr : builtIn;
}
