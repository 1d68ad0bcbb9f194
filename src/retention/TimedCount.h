#pragma once

#include "engine/core/Event.h"

#include <chrono>
#include <string>

// A number that holds for a window of time, by the device's clock. Nothing renews it by itself: its owner
// does when the player comes by.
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
    // Begins a new window with this number, unless the last one is still open.
    void Renew(int count, std::chrono::seconds length);
    // As if there had never been one.
    void CleanUp();

    std::string TimeLeft() const;  // "21:14:08"

private:
    std::chrono::seconds End() const;
    void SetEnd(std::chrono::seconds end);

    Keys _keys;
};
