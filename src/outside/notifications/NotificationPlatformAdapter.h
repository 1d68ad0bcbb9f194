#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/time/DateTime.h"

#include <string>

// Stand-in for the device's notifications. Shows nothing, but logs what would be shown and when.
class NotificationPlatformAdapter final : public Kept {
public:
    bool isAllowed = true;   // the player's answer
    std::string launchedBy;  // id of the notification that started the game

    Task<bool> RequestPermissionAsync() { co_return isAllowed; }
    // Returns the id of the notification.
    std::string Schedule(const std::string& title, const std::string& body, DateTime deliveryTime);
    // Removes scheduled and displayed notifications.
    void CancelAll();

private:
    int _latestId = 0;
    bool _hasAny = false;
};
