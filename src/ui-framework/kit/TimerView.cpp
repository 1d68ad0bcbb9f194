/*
 * Turns the time left until an end time into text parameters and a term for the LocalText beside
 * it. Every path ends in Show(): enabling, a new end time and each tick while enabled.
 */
#include "ui-framework/kit/TimerView.h"

#include "engine/container/Resolver.h"
#include "engine/container/Router.h"
#include "engine/scene/SceneObject.h"
#include "framework/texts/LocalText.h"
#include "framework/time/EverySecondTick.h"
#include "framework/time/ITimeProvider.h"

#include <algorithm>

constexpr TimeSpan WithHours = 1h;  // hours are shown from this time on

void TimerView::Inject(Resolver& from) {
    from.Fill(_time);
    from.Fill(_router);
}

void TimerView::OnEnable() {
    _ticks = _router->Subscribe<EverySecondTickCommand>(
        [this](const EverySecondTickCommand& tick) { Show(tick.timeNow); });
    // Fills the text at once instead of leaving it stale until the next tick.
    Show(_time->Now());
}

void TimerView::SetEndTime(DateTime endTime) {
    _endTime = endTime;
    // Before injection there is no clock yet; OnEnable() shows the stored end time later.
    if (_time) Show(_time->Now());
}

void TimerView::Show(DateTime now) {
    auto* const text = Object().Find<LocalText>();
    if (!text) return;
    // A time that has passed stays at zero instead of counting into negative numbers.
    const TimeSpan left = std::max(_endTime - now, TimeSpan{});
    const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(left).count();
    // 90061 seconds are 25 hours, so the day count is 1 and the clock reads 01:01:01.
    const auto hours = seconds / 3600, hourOfDay = hours % 24, minute = seconds / 60 % 60;
    const std::string clock = fmt::format("{:02}:{:02}:{:02}", hourOfDay, minute, seconds % 60);
    // Without a day count in the words, the hours must not wrap: 50 hours left give 50, not 2. At
    // exactly daysFrom the hours still count in full, matching the choice of term below.
    const bool countsAllHours = _settings.smartTerm && left <= _settings.daysFrom;

    TextParameters parameters{{"time", clock},
                              {"num", clock},
                              {"d", std::to_string(hours / 24)},
                              {"h", std::to_string(countsAllHours ? hours : hourOfDay)},
                              {"m", std::to_string(minute)},
                              {"s", std::to_string(seconds % 60)}};
    text->SetParameters(std::move(parameters));
    if (!_settings.smartTerm) return text->SetTerm(hours < 24 ? "UI/Timer/Clock" : "UI/Timer/DaysClock");
    text->SetTerm(left > _settings.daysFrom ? "UI/Timer/DaysHours"
                  : left >= WithHours       ? "UI/Timer/HoursMinutes"
                                            : "UI/Timer/MinutesSeconds");
}
