#pragma once

#include "engine/core/AnimationCurve.h"

#include <cstdint>
#include <memory>

// How a movement spends its time: `Ease::OutBack`, `Ease(Ease::OutBack, 1.6f)` with an overshoot of its own,
// or `Ease::Curve(curve)`.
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
    static constexpr float UsualOvershoot = 1.70158f;  // a tenth beyond the end

    Ease(Name name = OutQuad, float overshoot = UsualOvershoot) : _name(name), _overshoot(overshoot) {}
    // The whole curve is played, however long it is; values above 1 overshoot.
    static Ease Curve(AnimationCurve curve);

    // Where between start (0) and end (1) a movement is when this share of its time is over.
    float operator()(float time) const;

private:
    Name _name;
    float _overshoot;
    std::shared_ptr<const AnimationCurve> _curve;
};
