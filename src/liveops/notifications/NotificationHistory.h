#pragma once

#include "framework/storage/IStorage.h"
#include "liveops/notifications/NotificationMessages.h"
#include "liveops/notifications/NotificationPlan.h"

class ITimeProvider;

// One that the device was asked to show.
struct NotificationRecord {
    std::string id;  // the device's
    NotificationCandidate candidate;
    NotificationMessage message;

    RECORD(NotificationRecord, (id), (candidate), (message))
};
using NotificationRecords = std::vector<NotificationRecord>;

// Remembers what waits on the device and what was shown, also when the game ends meanwhile. Times come back
// from the files as universal ones: days are told apart by the player's clock.
class NotificationHistory {
public:
    NotificationHistory(StorageFactory& storages, ITimeProvider& time);

    const NotificationRecords& Scheduled() const { return _scheduled->Load(); }
    void SetScheduled(NotificationRecords records) { _scheduled->Save(std::move(records)); }

    // They don't wait any more.
    void AddShown(const NotificationRecords& records);
    ShownNotifications Shown() const;

private:
    bool IsOfToday(const NotificationRecord& record) const;

    ITimeProvider& _time;
    std::unique_ptr<IStorage<NotificationRecords>> _scheduled, _shown;
    std::unique_ptr<IStorage<std::map<std::string, DateTime>>> _last;  // by the type of condition
};
