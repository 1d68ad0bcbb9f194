#pragma once

#include "outside/notifications/INotificationPlatformAdapter.h"

// Stand-in for the notifications of a phone. Shows nothing, but logs what would be shown, how and when.
class AndroidAdapter final : public INotificationPlatformAdapter {
public:
    bool isAllowed = true;   // the player's answer
    std::string launchedBy;  // id of the notification that started the game

    void Initialize() override;
    Task<bool> RequestPermissionAsync() override { co_return isAllowed; }
    bool IsPermissionGranted() const override { return isAllowed; }
    std::string Schedule(const std::string& title, const std::string& body, DateTime deliveryTime) override;
    std::string GetLaunchNotificationId() const override { return launchedBy; }
    void CancelAll() override;

private:
    int _latestId = 0;
    bool _hasAny = false;
};
