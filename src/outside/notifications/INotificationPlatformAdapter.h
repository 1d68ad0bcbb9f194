#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/time/DateTime.h"

#include <string>

// The notifications of a device.
class INotificationPlatformAdapter : public Kept {
public:
    virtual ~INotificationPlatformAdapter() = default;

    virtual void Initialize() = 0;
    // Asks the player and returns the answer.
    virtual Task<bool> RequestPermissionAsync() = 0;
    virtual bool IsPermissionGranted() const = 0;
    // Returns the id of the notification.
    virtual std::string Schedule(const std::string& title, const std::string& body,
                                 DateTime deliveryTime) = 0;
    // The notification that started the game; empty if it was none.
    virtual std::string GetLaunchNotificationId() const = 0;
    // Removes scheduled and displayed notifications.
    virtual void CancelAll() = 0;
};
