#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/time/DateTime.h"

#include <vector>

class ITimeProvider;

struct TimelineSegment {
    DateTime start, end;
    Color color;
};

// Stretches of time on one line, with their beginnings and ends as seen from now. Its object is a column.
class TimelineView final : public Component {
public:
    struct Settings {
        const ITimeProvider* time = nullptr;  // null: the device's universal time
    };
    explicit TimelineView(Settings settings);

    // In the order of their time. Later ones lie over earlier ones.
    void SetData(const std::vector<TimelineSegment>& segments);

private:
    void AddTicks(const std::vector<TimelineSegment>& segments, DateTime now);
    // A part of the whole line.
    float PlaceOf(DateTime time) const;

    Settings _settings;
    Ref<SceneObject> _line, _labels;
    DateTime _from, _to;
};
