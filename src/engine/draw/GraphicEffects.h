#pragma once

#include "engine/draw/Color.h"

// What a picture on a canvas can undergo as a whole. Several components may share one picture: read its
// effects, change yours, write them back.
struct GraphicEffects {
    float saturation = 1;       // 0 is grey
    Color overlay{1, 1, 1, 0};  // lies over the picture as thickly as its alpha says
    Color outline{1, 1, 1, 0};  // lies around it
    float outlineWidth = 8;     // in canvas units
    float cornerRadius = 0;     // in canvas units, of the whole rectangle
    float sweep = 0;            // a band of light on its way across, out of sight at 0 and 1
    float dissolve = 0;         // how many of its splinters are gone
    float shown = 1;            // the part of its width that is seen, from the left
    float pulse = 0;            // how much it glows by itself

    bool operator==(const GraphicEffects&) const = default;
};
