/*
 * Lets callers run their usual notification flow with no effect: permission counts as granted, and
 * scheduling and cancelling do nothing.
 */
#pragma once

#include "engine/core/Random.h"
#include "outside/notifications/INotificationPlatformAdapter.h"

#include <fmt/format.h>

// For devices without notifications.
class DefaultAdapter final : public INotificationPlatformAdapter {
public:
    void Initialize() override {}
    Task<bool> RequestPermissionAsync() override { co_return true; }
    bool IsPermissionGranted() const override { return true; }
    // The id is two random halves, each padded to four hex digits, as in "00ff3a07". It isn't
    // stored, so repeats are unlikely but not excluded.
    std::string Schedule(const std::string&, const std::string&, DateTime) override {
        const auto fourDigits = [] { return fmt::format("{:04x}", Random::Get().Int(0, 0xFFFF)); };
        return fourDigits() + fourDigits();
    }
    std::string GetLaunchNotificationId() const override { return {}; }
    void CancelAll() override {}
};
