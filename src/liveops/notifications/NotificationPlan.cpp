/*
 * Turns the configured notification types into a schedule in two stages. First, the check of each
 * type is asked about a range of days, and each day that is due yields a candidate with its
 * earliest delivery time. Then the planner goes through the days and gives candidates free slots
 * by priority, within the limits on number, spacing and quiet hours. Last delivery times and the
 * types already placed carry over from one day to the next, so the result depends on the order of
 * days.
 */
#include "liveops/notifications/NotificationPlan.h"

#include <algorithm>
#include <limits>
#include <set>

using Candidates = std::vector<NotificationCandidate>;

constexpr int DaysAheadUnlessSet = 50;

namespace {

// The intersection of two windows. An end of zero means no limit.
NotificationTimeWindow Both(const NotificationTimeWindow& a, const NotificationTimeWindow& b) {
    // If one end is zero, the sum is the other one: no limit and 20:00 give 20:00, and two open
    // ends stay open. The minimum would wrongly give no limit in the first case.
    const bool isOpen = a.end == TimeSpan::zero() || b.end == TimeSpan::zero();
    return {.start = std::max(a.start, b.start), .end = isOpen ? a.end + b.end : std::min(a.end, b.end)};
}

Candidates CandidatesFor(const PushNotificationTypeInfo& type, DateTime now,
                         const PushNotificationGlobalRules& rules, const NotificationFeatures& features,
                         const NotificationConditionChecks& checks) {
    Candidates candidates;
    const auto* const check = FindConditionCheck(type.conditionType.value_or(""), checks);
    if (!check || !check->IsFeatureUnlocked()) return candidates;
    const int days = type.maxDaysAhead < 1 ? DaysAheadUnlessSet : type.maxDaysAhead;
    // Today is included, so a maximum of 3 days yields up to four candidates.
    for (int i = 0; i <= days; ++i) {
        const DateTime day = now.Date() + i * 24h;
        const auto wanted = check->ShouldNotify({day, now, type.params, features});
        if (!wanted) continue;
        // The windows may not overlap. Such a candidate is refused later by FindSlot(), since its
        // earliest time is already past its end.
        const NotificationTimeWindow window = Both(*wanted, type.timeWindow);
        // The delivery time is the earliest possible one: at 15:00, a window from 09:00 gives
        // 15:00 today and 09:00 on later days, unless quiet hours end later. The window is kept
        // with it because the planner can still move the time and must check the end again.
        candidates.push_back(
            {.typeId = type.id.ToString(),
             .conditionType = std::string(check->ConditionType()),
             .deliveryTime = std::max(day + std::max(window.start, rules.quietHoursEnd), now),
             .priority = type.priority,
             .messageGroup = type.messageGroup.value_or(""),
             .repeatDaily = check->RepeatDaily(),
             .windowStart = window.start,
             .windowEnd = window.end});
    }
    return candidates;
}

// Schedules candidates day by day, following the global rules.
class Planner {
public:
    // The rules and shown notifications are kept by reference and must outlive the planner. The
    // last times are copied, because each planned day updates them.
    Planner(DateTime now, const PushNotificationGlobalRules& rules, const ShownNotifications& shown)
        : _now(now), _rules(rules), _shown(shown), _last(shown.last) {}

    // Must be called in ascending order of days.
    void PlanDay(DateTime day, Candidates candidates) {
        const bool isToday = day == _now.Date();
        DateTime start = day + _rules.quietHoursEnd;
        // Planning time stands for the end of the last session. At 22:00 with an interval of 4
        // hours the start falls on tomorrow, so nothing more is placed today.
        if (isToday && _rules.minIntervalFromLastSession > TimeSpan::zero())
            start = std::max(start, _now + _rules.minIntervalFromLastSession);

        // What was already shown today counts towards today's limits; later days start at zero.
        auto counts = isToday ? _shown.today : std::map<std::string, int>();
        std::int64_t room = _rules.maxNotificationsPerDay < 1 ? std::numeric_limits<int>::max()
                                                              : _rules.maxNotificationsPerDay;
        // Can go below zero: with a maximum of 3 and 4 shown, room is -1 and nothing is placed.
        // The size is cast to a signed type below so that this comparison works.
        for (const auto& [type, count] : counts) room -= count;

        // Lower priority values choose their slots first, then earlier times. The stable sort
        // keeps the order of the types for the rest.
        std::ranges::stable_sort(candidates, {}, [](const NotificationCandidate& candidate) {
            return std::pair(candidate.priority, candidate.deliveryTime);
        });
        Candidates placed;
        for (NotificationCandidate& candidate : candidates) {
            if (std::int64_t(placed.size()) >= room) break;
            if (!candidate.repeatDaily && _placedOnce.contains(candidate.typeId)) continue;
            const NotificationThrottleRule* const rule = RuleFor(candidate.conditionType);
            // Throttling goes by condition type and single placement by type id, so several types
            // with the same condition share one daily limit.
            int& count = counts[candidate.conditionType];
            if (rule && rule->maxPerDay > 0 && count >= rule->maxPerDay) continue;
            // With the last delivery at 18:00 yesterday and an interval of 20 hours, 14:00 today
            // is the earliest. A time moved past midnight finds no slot on this day.
            if (rule && rule->minInterval > TimeSpan::zero())
                if (const auto last = LastOf(candidate.conditionType, placed))
                    candidate.deliveryTime = std::max(candidate.deliveryTime, *last + rule->minInterval);

            const auto slot = FindSlot(candidate, placed, day, start);
            if (!slot) continue;
            ++count;
            // Noted only once a slot was found, so a type that doesn't fit on this day can still
            // be placed on a later one.
            if (!candidate.repeatDaily) _placedOnce.insert(candidate.typeId);
            // Candidates arrive by priority, but LastOf() and FindSlot() rely on placed being
            // sorted by time.
            placed.insert(std::ranges::upper_bound(placed, *slot, {}, &NotificationCandidate::deliveryTime),
                          candidate.WithDeliveryTime(*slot));
        }
        // In ascending order, the latest delivery of each condition type is the one that remains
        // for the following days.
        for (NotificationCandidate& each : placed) {
            _last[each.conditionType] = each.deliveryTime;
            _plan.push_back(std::move(each));
        }
    }

    // Leaves the planner without its plan, so it is called once, after the last day.
    Candidates TakePlan() { return std::move(_plan); }

private:
    // If there are several rules for a type, the last one applies.
    const NotificationThrottleRule* RuleFor(const std::string& conditionType) const {
        const NotificationThrottleRule* found = nullptr;
        if (_rules.conditionConfig)
            for (const NotificationThrottleRule& rule : *_rules.conditionConfig)
                if (rule.conditionType == conditionType) found = &rule;
        return found;
    }

    // Notifications placed on this day are later than those in _last, which come from earlier days
    // or were already shown, so they are searched first and from the back.
    std::optional<DateTime> LastOf(const std::string& conditionType, const Candidates& placed) const {
        for (auto each = placed.rbegin(); each != placed.rend(); ++each)
            if (each->conditionType == conditionType) return each->deliveryTime;
        const auto last = _last.find(conditionType);
        return last == _last.end() ? std::nullopt : std::optional(last->second);
    }

    // The first time on this day that keeps the minimum interval to all placed notifications.
    std::optional<DateTime> FindSlot(const NotificationCandidate& candidate, const Candidates& placed,
                                     DateTime day, DateTime start) const {
        const TimeSpan distance = _rules.minIntervalBetweenNotifs;
        // Gap 0 is before the first placed notification, and each later gap follows one. With
        // 12:00 and 15:00 placed, a distance of 2 hours and a candidate for 11:00, gap 0 offers
        // 11:00 but needs 10:00 or earlier, gap 1 offers 14:00 but needs 13:00 or earlier, and gap
        // 2 gives 17:00.
        for (std::size_t gap = 0;; ++gap) {
            const DateTime open = gap == 0 ? start : placed[gap - 1].deliveryTime + distance;
            const DateTime time = AfterQuietHours(std::max({candidate.deliveryTime, start, open}));
            // The window's end itself is too late. Further gaps never offer an earlier time, so
            // the search can stop here.
            const bool isTooLate =
                candidate.windowEnd != TimeSpan::zero() && time.TimeOfDay() >= candidate.windowEnd;
            if (time.Date() != day || isTooLate) return std::nullopt;
            if (gap == placed.size() || time <= placed[gap].deliveryTime - distance) return time;
        }
    }

    // Quiet hours can span midnight.
    DateTime AfterQuietHours(DateTime time) const {
        const TimeSpan start = _rules.quietHoursStart, end = _rules.quietHoursEnd, at = time.TimeOfDay();
        if (start == TimeSpan::zero() && end == TimeSpan::zero()) return time;
        // If the start is before the end, the quiet hours lie within one day and both tests must
        // hold. If they span midnight, either is enough.
        const bool isQuiet = start < end ? at >= start && at < end : at >= start || at < end;
        if (!isQuiet) return time;
        // With quiet hours from 22:00 to 08:00, 06:00 moves to 08:00 on the same day and 23:30 to
        // 08:00 on the next.
        return time.Date() + end + (at < end ? 0h : 24h);
    }

    DateTime _now;
    const PushNotificationGlobalRules& _rules;
    const ShownNotifications& _shown;
    std::map<std::string, DateTime> _last;
    std::set<std::string> _placedOnce;  // types that can occur only once in a plan
    Candidates _plan;
};

}  // namespace

Candidates ComputeSchedule(DateTime now, const PushNotificationGlobalRules& rules,
                           const ConfigLibrary<PushNotificationTypeInfo>& types,
                           const NotificationFeatures& features, const ShownNotifications& shown,
                           const NotificationConditionChecks& checks) {
    // The map yields the days in ascending order, as PlanDay() needs.
    std::map<DateTime, Candidates> days;
    for (const auto& type : types)
        for (NotificationCandidate& candidate : CandidatesFor(*type, now, rules, features, checks))
            days[candidate.deliveryTime.Date()].push_back(std::move(candidate));

    Planner planner(now, rules, shown);
    for (auto& [day, candidates] : days) planner.PlanDay(day, std::move(candidates));
    return planner.TakePlan();
}
