/*
 * Draws time segments as bars on a line, with a mark for the present and labels below. SetData()
 * rebuilds everything and sets the range from _from to _to, by which PlaceOf() turns a time into a
 * share of the width. Later updates move only the mark, so the labels keep the wording of the last
 * SetData().
 */
#include "debug/controls/TimelineView.h"

#include "debug/controls/DebugKit.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIText.h"
#include "framework/time/ITimeProvider.h"

#include <algorithm>
#include <limits>
#include <set>

constexpr float LineHeight = 44, LabelsHeight = 28;
constexpr float BandFrom = 0.275f, BandTo = 0.725f;
constexpr Color BandColor{0.22f, 0.22f, 0.22f, 1}, NowColor{1, 1, 1, 0.9f};
constexpr double Margin = 0.15;  // before and after the segments, relative to their total length
constexpr std::size_t MaxTicks = 8;
constexpr float MinDistance = 0.09f, LowerBy = 14;  // closer labels are lowered

static void AddBar(SceneObject& line, float from, float to, Color color) {
    SceneObject& bar = line.AddChild("Bar");
    // Placed by anchors alone, so bars follow the width of the line. The band covers 0.45 of its
    // height, 19.8 of 44 units.
    bar.Add<UIRect>({.anchorMin{from, BandFrom}, .anchorMax{to, BandTo}});
    bar.Add<Image>({.tint = color, .catchesTouches = false});
}

std::string TimelineView::FormatRelative(DateTime time, DateTime now) {
    using namespace std::chrono;
    const auto apart = floor<seconds>(abs(time - now));
    const hh_mm_ss clock(apart % days(1));
    const std::string sign = time >= now ? "+" : "-";
    // Joins the two largest units and drops the rest without rounding: 1 day, 2 hours and 59
    // minutes ahead is "+1d2h". A smaller unit of zero is left out, as in "+2d".
    const auto inTwo = [&](auto much, char unit, auto little, char littleUnit) {
        return sign + (little > 0 ? fmt::format("{}{}{}{}", much, unit, little, littleUnit)
                                  : fmt::format("{}{}", much, unit));
    };
    const auto hours = clock.hours().count(), minutes = clock.minutes().count();
    if (apart >= days(1)) return inTwo(floor<days>(apart).count(), 'd', hours, 'h');
    if (hours > 0) return inTwo(hours, 'h', minutes, 'm');
    return minutes > 0 ? fmt::format("{}{}m", sign, minutes)
                       : fmt::format("{}{}s", sign, clock.seconds().count());
}

TimelineView::TimelineView(Settings settings) : _settings(settings) {
    _line = Object().AddChild("Line");
    _line->Add<UIRect>(DebugKit::Across(LineHeight));
    _labels = Object().AddChild("Labels");
    _labels->Add<UIRect>(DebugKit::Across(LabelsHeight));
}

float TimelineView::PlaceOf(DateTime time) const {
    const double whole = TotalSeconds(_to - _from);
    // Without any length, as for a single moment, everything goes to the middle instead of
    // dividing by zero.
    return whole > 0 ? float(TotalSeconds(time - _from) / whole) : 0.5f;
}

void TimelineView::SetData(const std::vector<TimelineSegment>& segments) {
    _line->DestroyChildren();
    _labels->DestroyChildren();
    // The mark was destroyed with the other children, so OnUpdate() does nothing until there are
    // segments again.
    if (segments.empty()) return;
    // Expects the segments in order of time, since only the first start and the last end set the
    // range. If these are 100 s apart, the margin is 15 s, the range 130 s, and the first bar
    // starts at 15 / 130, about 0.12.
    const DateTime first = segments.front().start, last = segments.back().end;
    const TimeSpan margin = FromSeconds(TotalSeconds(last - first) * Margin);
    _from = first - margin;
    _to = last + margin;

    const auto place = [this](DateTime time) { return std::clamp(PlaceOf(time), 0.0f, 1.0f); };
    AddBar(*_line, 0, 1, BandColor);
    for (const auto& [start, end, color] : segments) AddBar(*_line, place(start), place(end), color);
    SceneObject& mark = _line->AddChild("Now");
    _now = mark.Add<UIRect>({.size{2, 0}});
    mark.Add<Image>({.tint = NowColor, .catchesTouches = false});
    DebugKit::AddArrow(mark, {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}}, 0);
    // Gives the mark its place and height right away, as it was created without anchors.
    OnUpdate();
    AddTicks(segments, Now());
}

DateTime TimelineView::Now() const {
    return _settings.time ? _settings.time->Now() : DateTime::UtcNow();
}

void TimelineView::OnUpdate() {
    if (!_now) return;
    // Once the present is outside the range, the mark stays at the nearer end.
    const float now = std::clamp(PlaceOf(Now()), 0.0f, 1.0f);
    _now->SetAnchors({now, 0}, {now, 1});
}

void TimelineView::AddTicks(const std::vector<TimelineSegment>& segments, DateTime now) {
    // Sorts the times and merges equal ones, so an end that is also the next start gets one label.
    // After eight different times, further ones get none.
    std::set<DateTime> ticks;
    for (const auto& segment : segments)
        for (const DateTime time : {segment.start, segment.end})
            if (ticks.size() < MaxTicks) ticks.insert(time);
    // Low enough that the first label always has room.
    float before = std::numeric_limits<float>::lowest();
    for (const DateTime time : ticks) {
        const float at = PlaceOf(time);
        const bool hasRoom = at - before >= MinDistance;
        // Only labels in the upper row count for the distance. With times at 0.10, 0.15 and 0.20,
        // the second is lowered and the third, 0.10 after the first, is back in the upper row.
        if (hasRoom) before = at;
        DebugKit::AddText(*_labels, FormatRelative(time, now), 9, DebugKit::Muted,
                          {.anchorMin{at, 1},
                           .anchorMax{at, 1},
                           .pivot{0, 1},
                           .position{0, hasRoom ? 0 : -LowerBy},
                           .size{0, LowerBy}});
    }
}
