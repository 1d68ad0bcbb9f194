/*
 * Keeps three stores: the notifications waiting on the device, those shown recently, and the last
 * delivery time of each condition type. Recording a delivery moves records from the first to the
 * second and updates the third, and Shown() turns the latter two into the local counts and times
 * that planning uses. The last times need their own store because older shown records are dropped,
 * while a minimum interval can span several days.
 */
#include "liveops/notifications/NotificationDeliveryTracker.h"

#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"

NotificationDeliveryTracker::NotificationDeliveryTracker(StorageFactory& storages, ITimeProvider& time)
    : _time(time),
      _scheduled(storages.Create("Notifications/notif_scheduled", NotificationRecords())),
      _shown(storages.Create("Notifications/notif_delivered", NotificationRecords())),
      _last(storages.Create("Notifications/notif_last_delivery", std::map<std::string, DateTime>())) {}

bool NotificationDeliveryTracker::IsOfToday(const NotificationRecord& record) const {
    // For a player two hours ahead of UTC, a delivery at 23:30 UTC on 9 May belongs to 10 May.
    return record.candidate.deliveryTime.ToLocal().Date() == _time.Now().Date();
}

void NotificationDeliveryTracker::RecordDelivered(const NotificationRecords& records) {
    NotificationRecords shown = _shown->Load();
    std::erase_if(shown, [this](const NotificationRecord& record) { return !IsOfToday(record); });
    // The new records can be from earlier days if the player was away. They are stored all the
    // same, and Shown() leaves them out of today's counts.
    shown.insert(shown.end(), records.begin(), records.end());
    _shown->Save(std::move(shown));
    NotificationRecords waiting = Scheduled();
    std::erase_if(waiting, [&](const NotificationRecord& record) {
        return std::ranges::find(records, record.id, &NotificationRecord::id) != records.end();
    });
    RecordScheduled(std::move(waiting));

    auto last = _last->Load();
    for (const auto& [id, candidate, message] : records) {
        DateTime& time = last[candidate.conditionType];
        // Keeps the latest time whatever the order of the records.
        time = std::max(time, candidate.deliveryTime);
    }
    _last->Save(std::move(last));
}

ShownNotifications NotificationDeliveryTracker::Shown() const {
    ShownNotifications shown;
    for (const NotificationRecord& record : _shown->Load())
        if (IsOfToday(record)) ++shown.today[record.candidate.conditionType];
    for (const auto& [condition, time] : _last->Load()) shown.last[condition] = time.ToLocal();
    return shown;
}
