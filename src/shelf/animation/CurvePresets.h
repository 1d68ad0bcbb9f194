#pragma once

#include "engine/core/Ease.h"

#include <string_view>
#include <vector>

// Named curves, grouped by purpose.
struct CurveEntry {
    std::string_view group, name;
    AnimationCurve curve;
};
const std::vector<CurveEntry>& CurvePresets();

// For example `.ease = PresetEase("Popup In (Overshoot)")`. A name that occurs in two groups has the same
// curve in both.
Ease PresetEase(std::string_view name);
