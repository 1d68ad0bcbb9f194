#pragma once

#include "SharedCode/Configs/NotificationsConfig.h"

#include <optional>
#include <string_view>
#include <vector>

struct DailyGiftLocalState {
    bool isUnlocked = false;
    bool isCollectedToday = false;
    TimeSpan untilNext{};  // if above zero, no gift is available until then
};
struct StreakLocalState {
    bool isUnlocked = false;
    int days = 0;
    bool isRetainedToday = false;
};
struct DailyChallengeLocalState {
    bool isUnlocked = false;
    bool isTodayCompleted = false, isYesterdayCompleted = false;
};
struct JourneyLocalState {
    bool isUnlocked = false;
    DateTime activeStart, activeEnd, nextStart;  // local, or not set
    int levelsRemaining = 0, levelsPlayed = 0;
    DateTime lastPlayed;
};

// State of the features that notifications depend on. Features that the game doesn't have are not set.
struct NotificationFeatures {
    std::optional<DailyGiftLocalState> dailyGift;
    std::optional<StreakLocalState> streak;
    std::optional<DailyChallengeLocalState> dailyChallenge;
    std::optional<JourneyLocalState> journey;
};

// Implemented and registered by each feature that notifications depend on.
class INotificationFeatureState {
public:
    virtual ~INotificationFeatureState() = default;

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

// Decides on which days notifications are due. Features can register their own, which replace the built-in
// ones of the same type. Sheets can name them once tools/config-build lists them.
class INotificationConditionCheck {
public:
    virtual ~INotificationConditionCheck() = default;

    virtual std::string_view ConditionType() const = 0;  // name in the game configuration
    virtual bool RepeatDaily() const = 0;                // can be scheduled on several days of a plan
    virtual bool IsFeatureUnlocked() const { return true; }
    // Returns the times of day between which it is due, or none. Zero means no limit.
    virtual std::optional<NotificationTimeWindow> ShouldNotify(
        const NotificationQuestion& question) const = 0;
};
using NotificationConditionChecks = std::vector<INotificationConditionCheck*>;

// Null for an unknown type.
const INotificationConditionCheck* FindConditionCheck(std::string_view type,
                                                      const NotificationConditionChecks& registered = {});
