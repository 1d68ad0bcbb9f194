/*
 * Writes notification requests to the log and keeps only a running id and a flag that says whether
 * there is anything to cancel.
 */
#include "outside/notifications/AndroidAdapter.h"

#include "engine/core/Log.h"

constexpr const char *Channel = "default_channel", *ChannelName = "Notifications",
                     *ChannelDescription = "Game notifications";
constexpr int DefaultImportance = 3;
constexpr const char *SmallIcon = "icon_small", *LargeIcon = "icon_large";

void AndroidAdapter::Initialize() {
    Log::Message("[Notifications] {} is \"{}\" ({}), importance {}", Channel, ChannelName, ChannelDescription,
                 DefaultImportance);
}

std::string AndroidAdapter::Schedule(const std::string& title, const std::string& body,
                                     DateTime deliveryTime) {
    const DateTime local = deliveryTime.ToLocal();
    const auto day = local.Calendar();
    // Whole minutes since local midnight, with the seconds dropped: 21:14:59 gives 1274, which
    // prints as 21:14.
    const auto minutes = std::chrono::floor<std::chrono::minutes>(local.TimeOfDay()).count();
    Log::Message("[Notifications] {:04}-{:02}-{:02} {:02}:{:02}: \"{}\" {} ({}, {}, {})", int(day.year()),
                 unsigned(day.month()), unsigned(day.day()), minutes / 60, minutes % 60, title, body, Channel,
                 SmallIcon, LargeIcon);
    _hasAny = true;
    // The first id is "1". CancelAll leaves the counter alone, so ids don't start over while this
    // adapter lives.
    return std::to_string(++_latestId);
}

void AndroidAdapter::CancelAll() {
    // Reads and clears the flag in one step, so a second call in a row logs nothing.
    if (std::exchange(_hasAny, false)) Log::Message("[Notifications] All are cleared");
}
