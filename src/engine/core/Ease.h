#pragma once

#include "engine/core/AnimationCurve.h"

#include <cstdint>
#include <memory>

// An easing function: `Ease::OutBack`, `Ease(Ease::OutBack, 1.6f)` with a custom overshoot, or
// `Ease::Curve(curve)`.
class Ease {
public:
    // clang-format off
    enum Name : std::uint8_t {
        Linear,
        InSine, OutSine, InOutSine,
        InQuad, OutQuad, InOutQuad,
        InCubic, OutCubic, InOutCubic,
        InQuart, OutQuart, InOutQuart,
        InQuint, OutQuint, InOutQuint,
        InExpo, OutExpo, InOutExpo,
        InCirc, OutCirc, InOutCirc,
        InElastic, OutElastic, InOutElastic,
        InBack, OutBack, InOutBack,
        InBounce, OutBounce, InOutBounce,
    };
    // clang-format on
    static constexpr float DefaultOvershoot = 1.70158f;  // overshoots by a tenth

    Ease(Name name = OutQuad, float overshoot = DefaultOvershoot) : _name(name), _overshoot(overshoot) {}
    // The curve is stretched to the duration of the tween; values above 1 overshoot.
    static Ease Curve(AnimationCurve curve);

    // Maps the elapsed share of the duration (0 to 1) to progress, which may overshoot.
    float operator()(float time) const;

private:
    Name _name;
    float _overshoot;
    std::shared_ptr<const AnimationCurve> _curve;
};
