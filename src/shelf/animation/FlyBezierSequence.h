#pragma once

#include "engine/core/Tween.h"

class UIRect;

// Flies a rectangle to the middle of another one, on a curve that first swings out by about `radius` to a
// random side. On the way it grows or shrinks to its normal scale.
Tween FlyBezierSequence(UIRect& flying, const UIRect& target, float radius, float seconds);
