#pragma once

#include "engine/core/Ease.h"

#include <string_view>
#include <vector>

// A cubic Bézier timing function with two control points, from (0, from) to (1, to).
AnimationCurve BezierRange(float from, float to, float x1, float y1, float x2, float y2);
AnimationCurve Bezier(float x1, float y1, float x2, float y2);  // from 0 to 1
AnimationCurve EaseIn();

// Named curves, grouped by purpose.
struct CurveEntry {
    std::string_view group, name;
    AnimationCurve curve;
};
const std::vector<CurveEntry>& CurvePresets();

// For example `.ease = PresetEase("Popup In (Overshoot)")`. A name that occurs in two groups has the same
// curve in both.
Ease PresetEase(std::string_view name);
