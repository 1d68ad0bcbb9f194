#pragma once

#include "engine/core/Ease.h"

// What most animations use: a soft start and a soft end.
inline Ease SoftEase() {
    return Ease::Curve(AnimationCurve::EaseInOut());
}
// There and back again, with soft turns.
inline AnimationCurve OutAndBack() {
    return {{{0, 0}, {0.5f, 1}, {1, 0}}};
}
