#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "liveops/notifications/NotificationConditions.h"

#include <map>
#include <string>
#include <vector>

// A planned notification, still without its text.
struct NotificationCandidate {
    std::string typeId;
    std::string conditionType;
    DateTime deliveryTime;
    int priority = 0;  // lower values come first
    std::string messageGroup;
    bool repeatDaily = false;
    TimeSpan windowStart{}, windowEnd{};  // times of day; zero means no limit

    bool HasTimeWindow() const { return windowStart != TimeSpan::zero() || windowEnd != TimeSpan::zero(); }
    NotificationCandidate WithDeliveryTime(DateTime time) const {
        NotificationCandidate moved = *this;
        moved.deliveryTime = time;
        return moved;
    }

    RECORD(NotificationCandidate, (typeId, "type_id"), (conditionType, "condition_type"),
           (deliveryTime, "delivery_time"), (priority), (messageGroup, "message_group"),
           (repeatDaily, "repeat_daily"))
};

// Notifications that were already shown, by condition type. Times are local.
struct ShownNotifications {
    std::map<std::string, int> today;
    std::map<std::string, DateTime> last;
};

// Plans the notifications of the next days, earliest first. A pure function; all times are local game time.
std::vector<NotificationCandidate> ComputeSchedule(DateTime now, const PushNotificationGlobalRules& rules,
                                                   const ConfigLibrary<PushNotificationTypeInfo>& types,
                                                   const NotificationFeatures& features,
                                                   const ShownNotifications& shown,
                                                   const NotificationConditionChecks& checks = {});
