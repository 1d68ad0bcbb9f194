#pragma once

#include "framework/storage/IStorage.h"
#include "liveops/notifications/NotificationMessageResolver.h"
#include "liveops/notifications/NotificationPlan.h"

class ITimeProvider;

// A notification that was scheduled on the device.
struct NotificationRecord {
    std::string id;  // assigned by the device
    NotificationCandidate candidate;
    NotificationMessage message;

    RECORD(NotificationRecord, (id), (candidate), (message))
};
using NotificationRecords = std::vector<NotificationRecord>;

// Stores scheduled and shown notifications across restarts. Times are loaded from the files as UTC and must
// be converted to local time before comparing days.
class NotificationDeliveryTracker {
public:
    NotificationDeliveryTracker(StorageFactory& storages, ITimeProvider& time);

    const NotificationRecords& Scheduled() const { return _scheduled->Load(); }
    void RecordScheduled(NotificationRecords records) { _scheduled->Save(std::move(records)); }

    // Also removes them from the scheduled ones.
    void RecordDelivered(const NotificationRecords& records);
    ShownNotifications Shown() const;

private:
    bool IsOfToday(const NotificationRecord& record) const;

    ITimeProvider& _time;
    std::unique_ptr<IStorage<NotificationRecords>> _scheduled, _shown;
    std::unique_ptr<IStorage<std::map<std::string, DateTime>>> _last;  // by condition type
};
