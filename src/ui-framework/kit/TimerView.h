#pragma once

#include "engine/scene/Component.h"
#include "framework/time/DateTime.h"

class ITimeProvider;
class Router;

// Counts down on the text beside it, once a second. What can take longer than a day chooses by itself whether
// it shows days, hours or minutes.
class TimerView final : public Component {
public:
    struct Settings {
        bool smartTerm = true;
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
