#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"
#include "framework/time/DateTime.h"

#include <optional>
#include <string>
#include <vector>

// Limits for the notifications of one condition.
struct NotificationThrottleRule {
    std::optional<std::string> conditionType;
    int maxPerDay = 0;
    TimeSpan minInterval{};

    RECORD(NotificationThrottleRule, (conditionType, 1), (maxPerDay, 2), (minInterval, 3))
};

// Limits for all notifications. Quiet hours are times of day.
struct PushNotificationGlobalRules {
    int maxNotificationsPerDay = 0;
    TimeSpan quietHoursStart{};
    TimeSpan quietHoursEnd{};
    TimeSpan minIntervalBetweenNotifs{};
    TimeSpan minIntervalFromLastSession{};
    std::optional<std::vector<NotificationThrottleRule>> conditionConfig;

    RECORD(PushNotificationGlobalRules, (maxNotificationsPerDay, 1), (quietHoursStart, 2), (quietHoursEnd, 3),
           (minIntervalBetweenNotifs, 4), (minIntervalFromLastSession, 5), (conditionConfig, 6))
};

struct InactivityParams {
    TimeSpan inactivityDuration{};

    RECORD(InactivityParams, (inactivityDuration, 1))
};

struct StreakParams {
    int minCount = 0;

    RECORD(StreakParams, (minCount, 1))
};

// Zero disables a threshold.
struct JourneyParams {
    int maxLevelsRemaining = 0;
    int minLevelsPlayed = 0;
    TimeSpan minDurationSinceLastPlay{};
    TimeSpan minTimeBeforeEnd{};

    RECORD(JourneyParams, (maxLevelsRemaining, 1), (minLevelsPlayed, 2), (minDurationSinceLastPlay, 3),
           (minTimeBeforeEnd, 4))
};

// The parameters of every condition; each reads its own.
struct NotificationConditionParams {
    InactivityParams inactivity;
    StreakParams streak;
    JourneyParams journeyEnd;

    RECORD(NotificationConditionParams, (inactivity, 1), (streak, 2), (journeyEnd, 3))
};

// Times of day between which a notification is delivered.
struct NotificationTimeWindow {
    TimeSpan start{};
    TimeSpan end{};

    bool IsSet() const { return start != TimeSpan::zero() || end != TimeSpan::zero(); }

    RECORD(NotificationTimeWindow, (start, 1), (end, 2))
};

struct PushNotificationTypeInfo {
    PushNotificationTypeId id;
    std::optional<std::string> conditionType;  // selects the check for the days on which it is due
    int maxDaysAhead = 0;
    std::optional<std::string> messageGroup;
    int priority = 0;
    NotificationConditionParams params;
    NotificationTimeWindow timeWindow;

    RECORD(PushNotificationTypeInfo, (id, 1), (conditionType, 2), (maxDaysAhead, 3), (messageGroup, 4),
           (priority, 5), (params, 6), (timeWindow, 7))
};
