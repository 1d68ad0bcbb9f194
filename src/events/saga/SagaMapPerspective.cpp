/*
 * Converts between distances along the road, scales and offsets on the canvas. The scale falls as
 * 1 / (1 + curvature * distance) between its two limits, and an offset is the integral of that
 * scale times the step. DistanceAt inverts OffsetAt piece by piece, so a change to one needs the
 * same change in the other.
 */
#include "events/saga/SagaMapPerspective.h"

#include <algorithm>
#include <cmath>
#include <limits>

bool SagaMapPerspective::IsFlat() const {
    return _settings.curvature <= std::numeric_limits<float>::min() || _settings.minScale >= 1;
}

float SagaMapPerspective::ScaleAt(float distance) const {
    if (IsFlat()) return 1;
    // Comes before the division, whose denominator reaches 0 at a distance of -1 / curvature,
    // about -2.6 by default.
    if (distance <= DistanceOfScale(_settings.maxScale)) return _settings.maxScale;
    return std::max(1 / (1 + _settings.curvature * distance), _settings.minScale);
}

// Integral of the scale from 0 to `distance`.
float SagaMapPerspective::Curve(float distance) const {
    return std::log(1 + _settings.curvature * distance) / _settings.curvature;
}

// Linear beyond the distances where the scale is clamped.
float SagaMapPerspective::ShapeAt(float distance) const {
    if (IsFlat()) return distance;
    const float near = DistanceOfScale(_settings.maxScale), far = DistanceOfScale(_settings.minScale);
    if (distance > far) return Curve(far) + _settings.minScale * (distance - far);
    if (distance < near) return Curve(near) + _settings.maxScale * (distance - near);
    return Curve(distance);
}

float SagaMapPerspective::DistanceAt(float offset) const {
    const float shape = offset / _settings.step;
    if (IsFlat()) return shape;
    const float near = DistanceOfScale(_settings.maxScale), far = DistanceOfScale(_settings.minScale);
    if (shape > Curve(far)) return far + (shape - Curve(far)) / _settings.minScale;
    if (shape < Curve(near)) return near + (shape - Curve(near)) / _settings.maxScale;
    return (std::exp(_settings.curvature * shape) - 1) / _settings.curvature;
}

void SagaMapPerspective::Fit(float distance, float offset) {
    // The shape doesn't depend on the step, so one division is enough. A shape or offset of 0 or
    // less leaves the step unchanged.
    const float shape = ShapeAt(distance);
    if (offset > 0 && shape > std::numeric_limits<float>::min()) _settings.step = offset / shape;
}
