#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/time/DateTime.h"

#include <string>

// Stands in for the notifications of the device: nothing is shown, but the log says what would be, and when.
class DeviceNotifications final : public Kept {
public:
    bool isAllowed = true;   // what the player answers
    std::string launchedBy;  // the notification that opened the game, by its id

    Task<bool> RequestPermission() { co_return isAllowed; }
    // Gives the notification's id.
    std::string Schedule(const std::string& title, const std::string& body, DateTime deliveryTime);
    // Those that wait, and those that are shown.
    void CancelAll();

private:
    int _latestId = 0;
    bool _hasAny = false;
};
