#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/time/DateTime.h"

#include <string>
#include <vector>

class ITimeProvider;
class UIRect;

struct TimelineSegment {
    DateTime start, end;
    Color color;
};

// Shows time segments on a line, with their start and end relative to now. Add it to a column.
class TimelineView final : public Component {
public:
    struct Settings {
        const ITimeProvider* time = nullptr;  // nullptr: the device's time in UTC
    };
    explicit TimelineView(Settings settings);

    // Segments must be sorted by time. Later ones are drawn on top.
    void SetData(const std::vector<TimelineSegment>& segments);
    // Such as "-1h30m" or "+45s".
    static std::string FormatRelative(DateTime time, DateTime now);

    void OnUpdate() override;

private:
    DateTime Now() const;
    void AddTicks(const std::vector<TimelineSegment>& segments, DateTime now);
    // Position on the line, 0 to 1.
    float PlaceOf(DateTime time) const;

    Settings _settings;
    Ref<SceneObject> _line, _labels;
    Ref<UIRect> _now;
    DateTime _from, _to;
};
