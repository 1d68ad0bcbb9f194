#pragma once

#include "SharedCode/Configs/NotificationsConfig.h"

#include <optional>
#include <string_view>

struct DailyGiftState {
    bool isUnlocked = false;
    bool isCollectedToday = false;
    TimeSpan untilNext{};  // above zero: none waits before, on no day
};
struct StreakState {
    bool isUnlocked = false;
    int days = 0;
    bool isRetainedToday = false;
};
struct DailyChallengeState {
    bool isUnlocked = false;
    bool isTodayCompleted = false, isYesterdayCompleted = false;
};
struct JourneySeasonState {
    bool isUnlocked = false;
    DateTime activeStart, activeEnd, nextStart;  // local, or not set
    int levelsRemaining = 0, levelsPlayed = 0;
    DateTime lastPlayed;
};

// What notifications want to know of the game's features. One that the game doesn't have is not set.
struct NotificationFeatures {
    std::optional<DailyGiftState> dailyGift;
    std::optional<StreakState> streak;
    std::optional<DailyChallengeState> dailyChallenge;
    std::optional<JourneySeasonState> journey;
};

// A feature that notifications are about registers one of these.
class INotificationFeature {
public:
    virtual ~INotificationFeature() = default;

    // Fills in its own part, as of now.
    virtual void Describe(NotificationFeatures& features) const = 0;
};

// Asks whether a notification is wanted on a day.
struct NotificationQuestion {
    DateTime day, now;
    const NotificationConditionParams& params;
    const NotificationFeatures& features;

    DateTime Today() const { return now.Date(); }
};

struct NotificationCondition {
    std::string_view type;  // as the game configuration names it
    bool repeatsDaily;      // may come on several days of one plan
    // The times of day between which it is wanted; zeros leave them open. Nothing on other days.
    std::optional<NotificationTimeWindow> (*window)(const NotificationQuestion&);

    // None for a type that the game doesn't know.
    static const NotificationCondition* Find(std::string_view type);
};
