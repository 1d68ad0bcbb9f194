#pragma once

#include "SharedCode/Configs/NotificationsConfig.h"

#include <optional>
#include <string_view>

struct DailyGiftState {
    bool isUnlocked = false;
    bool isCollectedToday = false;
    TimeSpan untilNext{};  // if above zero, no gift is available until then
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

// State of the features that notifications depend on. Features that the game doesn't have are not set.
struct NotificationFeatures {
    std::optional<DailyGiftState> dailyGift;
    std::optional<StreakState> streak;
    std::optional<DailyChallengeState> dailyChallenge;
    std::optional<JourneySeasonState> journey;
};

// Implemented and registered by each feature that notifications depend on.
class INotificationFeature {
public:
    virtual ~INotificationFeature() = default;

    // Sets the feature's own member to its current state.
    virtual void Describe(NotificationFeatures& features) const = 0;
};

// Parameters for checking whether a notification is due on a given day.
struct NotificationQuestion {
    DateTime day, now;
    const NotificationConditionParams& params;
    const NotificationFeatures& features;

    DateTime Today() const { return now.Date(); }
};

struct NotificationCondition {
    std::string_view type;  // name in the game configuration
    bool repeatsDaily;      // can be scheduled on several days of a plan
    // Returns the times of day between which it is due, or none. Zero means no limit.
    std::optional<NotificationTimeWindow> (*window)(const NotificationQuestion&);

    // Null for an unknown type.
    static const NotificationCondition* Find(std::string_view type);
};
