#pragma once

#include "framework/time/DateTime.h"

#include <string>

class StorageFactory;

// How long the game has been on this device, and which session this is, by the device's own clock. One run of
// the game is one session, from the moment in which this is made.
class StatsService {
public:
    explicit StatsService(StorageFactory& storages);

    DateTime InstallDate() const { return _installDate; }
    // By the player's calendar: an install late in the evening is one day old after midnight.
    int DaysSinceInstall() const;
    // As the device may say after an empty battery. What was stored by the right date will hold again.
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
