#pragma once

#include "framework/time/DateTime.h"

#include <string>

class StorageFactory;

// Install date and session count, by the device clock. One run of the game is one session, which starts when
// this service is created.
class StatsService {
public:
    explicit StatsService(StorageFactory& storages);

    DateTime InstallDate() const { return _installDate; }
    // In local calendar days: an install late in the evening is one day old after midnight.
    int DaysSinceInstall() const;
    // True while the device clock is wrong, for example after a flat battery. Stored dates remain valid. If
    // this lasts too long, the next session corrects the install date instead.
    bool IsBeforeInstall() const { return DateTime::UtcNow() < _installDate; }
    int SessionNumber() const { return _sessionNumber; }
    // A new random UUID for each session.
    const std::string& SessionId() const { return _sessionId; }
    TimeSpan SessionDuration() const;

private:
    DateTime _installDate;
    int _sessionNumber = 0;
    std::string _sessionId;
    DateTime _sessionStartedAt;
};
