/*
 * Turns a list of points into a ribbon with round ends. Draw first measures the line in the
 * object's own space, then walks the points again, placing a cross-section at each and looking up
 * width and colour by the share of the length covered so far. Directions are taken after
 * placement, so they fit the line as drawn.
 */
#include "engine/draw/LineRenderer.h"

#include "engine/draw/Ribbon.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>

LineRenderer::LineRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint), _settings(std::move(settings)) {}

void LineRenderer::SetWidth(float width) {
    _settings.width = width;
    Changed();
}

void LineRenderer::Draw(DrawList& list) const {
    const std::vector<glm::vec2>& points = _settings.points;
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i) length += glm::distance(points[i - 1], points[i]);
    // Covers an empty list, a single point and coinciding points, which would otherwise lead to a
    // division by zero or an index past the end below.
    if (length <= 0) return;

    const Placement place = list.PlacementOf(Object());
    const float scale = place.Scale().y;
    Ribbon ribbon(list, GetPaint(_settings.blend));
    const auto halfWidthAt = [&](float share) {
        const float factor = _settings.widthAlong.Length() > 0 ? _settings.widthAlong.At(share) : 1;
        return _settings.width / 2 * factor * scale;
    };
    float done = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const glm::vec2 at = place.At(points[i]);
        const auto direction = [&](std::size_t from) {
            const glm::vec2 way = place.At(points[from + 1]) - place.At(points[from]);
            const float distance = glm::length(way);
            return distance > 0 ? way / distance : glm::vec2(0);
        };
        const glm::vec2 before = direction(i == 0 ? 0 : i - 1),
                        after = direction(i + 1 == points.size() ? i - 1 : i);
        const glm::vec2 sum = before + after;
        // Where the line turns straight back, the two directions cancel out and can't be
        // normalised, so the outgoing one is used.
        const glm::vec2 along = glm::length(sum) > 1e-3f ? glm::normalize(sum) : after;
        if (i > 0) done += glm::distance(points[i - 1], points[i]);
        const float share = done / length;
        if (i == 0) ribbon.AddRoundBegin(at, after, halfWidthAt(0), _settings.colorAlong.At(0));
        // The cross-section at a bend is oblique, so it is widened to keep the visible width constant.
        const float bend = std::max(glm::dot(along, after), 0.5f);
        // At a right angle the dot product is about 0.71, so the width grows by 1.41; the limit of
        // 0.5 stops sharper corners at twice the width.
        ribbon.Add(at, along, halfWidthAt(share) / bend, _settings.colorAlong.At(share));
        if (i + 1 == points.size())
            ribbon.AddRoundEnd(at, before, halfWidthAt(1), _settings.colorAlong.At(1));
    }
}

void LineRenderer::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<LineRenderer>(_settings));
}
