/*
 * Logs each scheduled notification at its local time and numbers it, with no call needed
 * beforehand.
 */
#include "outside/notifications/NotificationPlatformAdapter.h"

#include "engine/core/Log.h"

std::string NotificationPlatformAdapter::Schedule(const std::string& title, const std::string& body,
                                                  DateTime deliveryTime) {
    const DateTime local = deliveryTime.ToLocal();
    const auto day = local.Calendar();
    // Seconds are cut off, not rounded: 09:05:40 becomes 545 minutes, printed as 09:05.
    const auto minutes = std::chrono::floor<std::chrono::minutes>(local.TimeOfDay()).count();
    Log::Message("[Notifications] {:04}-{:02}-{:02} {:02}:{:02}: \"{}\" {}", int(day.year()),
                 unsigned(day.month()), unsigned(day.day()), minutes / 60, minutes % 60, title, body);
    _hasAny = true;
    return std::to_string(++_latestId);
}

void NotificationPlatformAdapter::CancelAll() {
    // Stays silent unless something was scheduled since the last call.
    if (std::exchange(_hasAny, false)) Log::Message("[Notifications] All are cleared");
}
