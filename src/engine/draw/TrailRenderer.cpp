#include "engine/draw/TrailRenderer.h"

#include "engine/core/Clock.h"
#include "engine/draw/Ribbon.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>

// Points closer to each other than this part of the width would make the band flutter.
constexpr float ShortestStep = 0.1f;

TrailRenderer::TrailRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint), _settings(std::move(settings)) {}

void TrailRenderer::OnEnable() {
    Renderer::OnEnable();
    Clear();
}

void TrailRenderer::OnLateUpdate() {
    const double now = Clock::Get().Time();
    std::erase_if(_points, [&](const Point& point) { return point.time + _settings.seconds <= now; });
    const glm::vec2 position{Object().WorldPosition()};
    if (_points.empty() || glm::distance(_points.back().position, position) > ShortestStep * _settings.width)
        _points.push_back({position, now});
    Changed();
}

void TrailRenderer::Draw(DrawList& list) const {
    if (_points.size() < 2) return;
    const Placement world = list.PlacementOfWorld();
    const double now = Clock::Get().Time();
    Ribbon ribbon(list, GetPaint(_settings.blend));
    for (std::size_t i = 0; i < _points.size(); ++i) {
        const Point &before = _points[i == 0 ? 0 : i - 1], &after = _points[i == 0 ? 1 : i];
        const float age = float(now - _points[i].time) / _settings.seconds;
        ribbon.Add(world.At(_points[i].position), glm::normalize(after.position - before.position),
                   _settings.width / 2 * _settings.widthAlong.At(age) * world.Scale().y,
                   _settings.colorAlong.At(age));
    }
}
