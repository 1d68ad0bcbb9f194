/*
 * Draws a track and then a fill over it, both as ribbons of short pieces with round ends. They
 * share the radius and the starting side of the gap, so the fill stays centred on the track, whose
 * extra width shows as an outline.
 */
#include "engine/ui/OpenArcProgressRingGraphic.h"

#include "engine/draw/Ribbon.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>
#include <cmath>

constexpr float DegreesOfStep = 5;
constexpr float MinProgress = 0.0001f;

void OpenArcProgressRingGraphic::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    const float room = std::min(rect.Size().x, rect.Size().y) / 2;
    const float thickness = _settings.thickness + 2 * std::max(_settings.outlineWidth, 0.0f);
    if (room <= 0 || _settings.thickness <= 0) return;
    // Keeps the outer edge within the rectangle and the inner one from crossing the middle, which
    // wins in a tiny rectangle. For a side of 100 and a thickness of 20, a relative radius of 1
    // gives min(50, 40) = 40.
    const float radius = std::max(std::min(room * _settings.radius, room - thickness / 2), thickness / 2);

    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    const float scale = place.Scale().y;
    const float sense = _settings.isClockwise ? -1.0f : 1.0f;
    const float gap = std::clamp(_settings.gap, 0.0f, 359.9f);
    // Angles grow anticlockwise, so a clockwise ring counts down: a gap of 50 at -90 begins at
    // -115, the lower left, and runs 310 degrees over the top to the lower right.
    const float begin = _settings.gapAt + sense * gap / 2, whole = 360 - gap;

    const auto draw = [&](float part, float width, const Color& first, const Color& last) {
        Ribbon ribbon(list, paint);
        const int steps = std::max(1, int(std::ceil(whole * part / DegreesOfStep)));
        for (int i = 0; i <= steps; ++i) {
            const float share = part * float(i) / float(steps);
            const float angle = glm::radians(begin + sense * whole * share);
            const glm::vec2 out{std::cos(angle), std::sin(angle)};
            const glm::vec2 at = place.At(radius * out);
            const glm::vec2 along = place.axes * (sense * glm::vec2(-out.y, out.x)) / std::max(scale, 1e-6f);
            // The share refers to the whole arc, so colours keep their place while progress grows;
            // `fillEnd` is reached only at full progress.
            const Color color = Mix(first, last, share);
            const float half = width / 2 * scale;
            if (i == 0) ribbon.AddRoundBegin(at, along, half, color);
            ribbon.Add(at, along, half, color);
            if (i == steps) ribbon.AddRoundEnd(at, along, half, color);
        }
    };
    draw(1, thickness, _settings.track, _settings.track);
    const float progress = std::clamp(_settings.progress, 0.0f, 1.0f);
    // Without this check, the round ends would leave a dot at zero progress.
    if (progress > MinProgress) draw(progress, _settings.thickness, _settings.fillBegin, _settings.fillEnd);
}

void OpenArcProgressRingGraphic::CopyLook(SceneObject& copy) const {
    Settings settings = _settings;
    settings.catchesTouches = false;
    auto& ring = copy.Add<OpenArcProgressRingGraphic>(settings);
    ring.SetTint(Tint());
    ring.SetEffects(GetEffects());
}
