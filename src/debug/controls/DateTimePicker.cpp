/*
 * Builds one row of spinners for the date and one for the time around a single value. Each arrow
 * calls Step(), which works out a new tick count and hands it to SetValue(); that ignores an
 * unchanged value, redraws the numbers and raises OnChanged. A redraw writes all five numbers, so
 * the constructor has to add every spinner before it calls SetNow().
 */
#include "debug/controls/DateTimePicker.h"

#include "debug/controls/DebugKit.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"

#include <array>

constexpr float RowHeight = 30, ArrowWidth = 24, NumberWidth = 36;
constexpr std::array MonthNames{"JAN", "FEB", "MAR", "APR", "MAY", "JUN",
                                "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"};

DateTimePicker::DateTimePicker(Settings settings) {
    if (!settings.label.empty())
        DebugKit::AddText(Object(), std::move(settings.label), 11, DebugKit::Muted, DebugKit::Across(18));
    SceneObject& date = DebugKit::AddRow(Object(), RowHeight);
    // The calls to AddSpinner() have to follow the order of Unit, here and below for the time:
    // each appends to _numbers, which is later indexed by unit.
    for (const Unit unit : {Unit::Year, Unit::Month, Unit::Day}) AddSpinner(date, unit);
    DebugKit::AddButton(date, "Now", [this] { SetNow(); });
    SceneObject& time = DebugKit::AddRow(Object(), RowHeight);
    AddSpinner(time, Unit::Hour);
    DebugKit::AddText(time, ":", 13);
    AddSpinner(time, Unit::Minute);
    _time = time;
    SetShowTime(settings.showTime);
    SetNow();
}

void DateTimePicker::AddSpinner(SceneObject& row, Unit unit) {
    const auto addArrow = [&](int by) {
        SceneObject& button = row.AddChild(by < 0 ? "Less" : "More");
        button.Add<UIRect>({.size{ArrowWidth, RowHeight}});
        button.Add<DebugBox>({});
        // Turns the arrow, which points down at 0 degrees, to the left for less and to the right
        // for more.
        DebugKit::AddArrow(button, {}, by < 0 ? -90 : 90);
        Listen(button.Add<Button>().OnClicked, [this, unit, by] { Step(unit, by); });
    };
    addArrow(-1);
    SceneObject& number = row.AddChild("Number");
    number.Add<UIRect>({.size{NumberWidth, RowHeight}});
    _numbers.push_back(number.Add<UIText>({.size = 13}));
    addArrow(1);
}

// Clamps the day to the length of the target month.
static TimeSpan PlusMonths(DateTime from, int months) {
    using namespace std::chrono;
    const year_month_day day = from.Calendar();
    const year_month month = year_month(day.year(), day.month()) + std::chrono::months(months);
    const year_month_day last(month / std::chrono::last);
    // Returns a distance instead of a date, so that Step() keeps the time of day. One month from
    // 31 January 2023 leads to 28 February, which is 28 days.
    return sys_days(month / std::min(day.day(), last.day())) - sys_days(day);
}

void DateTimePicker::Step(Unit unit, int by) {
    TimeSpan way{};
    if (unit == Unit::Year) way = PlusMonths(_value, 12 * by);
    if (unit == Unit::Month) way = PlusMonths(_value, by);
    if (unit == Unit::Day) way = by * 24h;
    if (unit == Unit::Hour) way = by * 1h;
    if (unit == Unit::Minute) way = by * 1min;
    // All units end up as ticks, so a step carries into the larger units: a minute after 23:59 is
    // on the next day. A step that would leave the range of DateTime is dropped and the value
    // stays.
    const std::int64_t next = _value.Ticks() + way.count();
    if (next >= 0 && next < DateTime::EndTicks) SetValue(DateTime(next));
}

void DateTimePicker::SetShowTime(bool isShown) {
    _time->SetActive(isShown);
}

void DateTimePicker::SetNow() {
    SetValue(DateTime::Now());
}

void DateTimePicker::SetValue(DateTime value) {
    if (value.Ticks() == _value.Ticks()) return;
    SetValueWithoutNotify(value);
    OnChanged(_value);
}

void DateTimePicker::SetValueWithoutNotify(DateTime value) {
    _value = DateTime(value.Ticks());  // without its time zone
    const auto day = _value.Calendar();
    // Whole minutes since midnight, split below: 14:05:59 gives 845, shown as 14 and 05. The
    // seconds remain in _value.
    const auto minutes = std::chrono::floor<std::chrono::minutes>(_value.TimeOfDay()).count();
    const auto show = [this](Unit unit, std::string text) {
        _numbers[std::size_t(unit)]->SetText(std::move(text));
    };
    show(Unit::Year, fmt::format("{:04}", int(day.year())));
    show(Unit::Month, MonthNames[unsigned(day.month()) - 1]);
    show(Unit::Day, fmt::format("{:02}", unsigned(day.day())));
    show(Unit::Hour, fmt::format("{:02}", minutes / 60));
    show(Unit::Minute, fmt::format("{:02}", minutes % 60));
}
