/*
 * Records where an object has been and draws a ribbon through these points up to where it is now.
 * The late update drops points that have expired and adds the current position if it is far enough
 * from the last one. Drawing turns the age of each point into its width and colour.
 */
#include "engine/draw/TrailRenderer.h"

#include "engine/core/Clock.h"
#include "engine/draw/Ribbon.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>

// The minimum distance between points, relative to the width. Closer ones make the trail flicker.
constexpr float ShortestStep = 0.1f;

TrailRenderer::TrailRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint), _settings(std::move(settings)) {}

void TrailRenderer::OnEnable() {
    Renderer::OnEnable();
    Clear();
}

// On a canvas world units are pixels, so the width scales with the object.
float TrailRenderer::Width() const {
    const bool isOnCanvas = GetSortingLayer() == SortingLayer::OnCanvas;
    return _settings.width * (isOnCanvas ? Object().WorldScale().y : 1);
}

void TrailRenderer::OnLateUpdate() {
    const double now = Clock::Get().Time();
    std::erase_if(_points, [&](const Point& point) { return point.time + _settings.seconds <= now; });
    const glm::vec2 position{Object().WorldPosition()};
    // At a width of 0.2 the object has to move more than 0.02 to leave another point.
    if (_points.empty() || glm::distance(_points.back().position, position) > ShortestStep * Width())
        _points.push_back({position, now});
    // Needed even without a new point, since the others have aged.
    Changed();
}

void TrailRenderer::Draw(DrawList& list) const {
    const glm::vec2 head{Object().WorldPosition()};
    // Indices past the last point stand for the object itself, so the ribbon reaches it between
    // two recordings.
    const auto at = [&](std::size_t i) { return i < _points.size() ? _points[i].position : head; };
    if (_points.empty() || at(0) == at(1)) return;

    const Placement world = list.PlacementOfWorld();
    const double now = Clock::Get().Time();
    Ribbon ribbon(list, GetPaint(_settings.blend));
    glm::vec2 along{1, 0};
    for (std::size_t i = 0; i <= _points.size(); ++i) {
        // The direction at a point runs from its predecessor to its successor, which smooths
        // corners: at the middle one of (0, 0), (1, 0), (1, 1) it is diagonal.
        const glm::vec2 way = at(i + 1) - at(i == 0 ? 0 : i - 1);
        // Where both neighbours coincide the last direction stays, as a zero vector can't be
        // normalised.
        if (way != glm::vec2(0)) along = glm::normalize(way);
        const float age = i < _points.size() ? float(now - _points[i].time) / _settings.seconds : 0;
        ribbon.Add(world.At(at(i)), along, Width() / 2 * _settings.widthAlong.At(age) * world.Scale().y,
                   _settings.colorAlong.At(age));
    }
}
