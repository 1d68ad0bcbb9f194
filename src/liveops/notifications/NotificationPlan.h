#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "liveops/notifications/NotificationConditions.h"

#include <map>
#include <string>
#include <vector>

// A notification that is to be shown, still without its words.
struct NotificationCandidate {
    std::string typeId;
    std::string conditionType;
    DateTime deliveryTime;
    int priority = 0;  // the lower, the more important
    std::string messageGroup;
    bool repeatDaily = false;
    TimeSpan windowEnd{};  // the time of day by which it must have come; zero: any

    RECORD(NotificationCandidate, (typeId, "type_id"), (conditionType, "condition_type"),
           (deliveryTime, "delivery_time"), (priority), (messageGroup, "message_group"),
           (repeatDaily, "repeat_daily"))
};

// What the player has been shown, by the type of condition. Times are local.
struct ShownNotifications {
    std::map<std::string, int> today;
    std::map<std::string, DateTime> last;
};

// Which notifications come in the next days, and when, the earliest first. Nothing but its parameters
// decides; all times are those of the game's clock, which is local.
std::vector<NotificationCandidate> PlanNotifications(DateTime now, const PushNotificationGlobalRules& rules,
                                                     const ConfigLibrary<PushNotificationTypeInfo>& types,
                                                     const NotificationFeatures& features,
                                                     const ShownNotifications& shown);
