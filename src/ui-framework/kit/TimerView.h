#pragma once

#include "engine/scene/Component.h"
#include "framework/time/DateTime.h"

class ITimeProvider;
class Router;

// Shows a countdown in the LocalText of its object, updated every second: either in words with the two most
// suitable units, or as a clock with days.
class TimerView final : public Component {
public:
    struct Settings {
        bool smartTerm = true;    // in words
        TimeSpan daysFrom = 72h;  // days are shown above this time
    };
    explicit TimerView(Settings settings) : _settings(settings) {}

    void SetEndTime(DateTime endTime);

    void Inject(Resolver& from) override;
    void OnEnable() override;
    void OnDisable() override { _ticks = {}; }

private:
    void Show(DateTime now);

    Settings _settings;
    ITimeProvider* _time = nullptr;
    Router* _router = nullptr;
    DateTime _endTime;
    Subscription _ticks;
};
