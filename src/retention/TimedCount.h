#pragma once

#include "engine/core/Event.h"

#include <chrono>
#include <string>

// A persistent counter that is valid for a period of device time. It never resets by itself: the owner calls
// Renew().
class TimedCount {
public:
    struct Keys {
        const char* count;
        const char* end;
    };
    explicit TimedCount(Keys keys) : _keys(keys) {}

    int Get() const;
    void Set(int count);
    Event<> OnChanged;

    bool IsOver() const;
    // Starts a new period with this count, unless the current one is still running.
    void Renew(int count, std::chrono::seconds length);
    // Deletes the stored values.
    void CleanUp();

    std::string TimeLeft() const;  // "21:14:08"

private:
    std::chrono::seconds End() const;
    void SetEnd(std::chrono::seconds end);

    Keys _keys;
};
