#pragma once

#include "engine/draw/Color.h"

// Effects on a canvas graphic as a whole. Components may share one: read, change your own fields, write back.
struct GraphicEffects {
    float saturation = 1;       // 0 is greyscale
    Color overlay{1, 1, 1, 0};  // blended over the picture by its alpha
    Color outline{1, 1, 1, 0};
    float outlineWidth = 8;  // in canvas units
    float cornerRadius = 0;  // in canvas units, of the whole rectangle
    float sweep = 0;         // position of a light band across the picture; invisible at 0 and 1
    float dissolve = 0;      // share of the picture's splinters that are gone
    float shown = 1;         // visible share of the width, from the left
    float pulse = 0;         // strength of a white glow

    bool operator==(const GraphicEffects&) const = default;
};
