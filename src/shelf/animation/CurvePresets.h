#pragma once

#include "engine/core/Ease.h"

#include <string_view>
#include <vector>

// Curves to choose from, grouped by what they are for.
struct CurvePreset {
    std::string_view group, name;
    AnimationCurve curve;
};
const std::vector<CurvePreset>& CurvePresets();

// `.ease = PresetEase("Popup In (Overshoot)")`. A name that stands in two groups is the same curve in both.
Ease PresetEase(std::string_view name);
