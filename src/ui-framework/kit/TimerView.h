#pragma once

#include "engine/scene/Component.h"
#include "framework/time/DateTime.h"

class ITimeProvider;
class Router;

// Counts down on the text beside it, once a second: in words for days, hours or minutes, whichever suits, or
// like a clock, with the days before it.
class TimerView final : public Component {
public:
    struct Settings {
        bool smartTerm = true;    // in words
        TimeSpan daysFrom = 72h;  // from how much time on it shows days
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
