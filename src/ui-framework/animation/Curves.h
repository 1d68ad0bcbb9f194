#pragma once

#include "engine/core/Ease.h"

// The default easing of UI animations.
inline Ease SoftEase() {
    return Ease::Curve(AnimationCurve::EaseInOut());
}
// Rises to 1 and returns to 0, with smooth turns.
inline AnimationCurve OutAndBack() {
    return {{{0, 0}, {0.5f, 1}, {1, 0}}};
}
