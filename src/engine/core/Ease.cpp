#include "engine/core/Ease.h"

#include <cmath>
#include <numbers>

using std::numbers::pi_v;

// Each family defines only its ease-in. Ease-out mirrors it, and in-out joins half of each.
using WayIn = float (*)(float time, float overshoot, float period);

static float Sine(float t, float, float) {
    return 1 - std::cos(t * pi_v<float> / 2);
}
template <int Power>
static float PowerOf(float t, float, float) {
    float value = t;
    for (int i = 1; i < Power; ++i) value *= t;
    return value;
}
static float Expo(float t, float, float) {
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}
static float Circ(float t, float, float) {
    return 1 - std::sqrt(1 - t * t);
}
static float Elastic(float t, float, float period) {
    if (t <= 0) return 0;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi_v<float> / period);
}
static float Back(float t, float overshoot, float) {
    return t * t * ((overshoot + 1) * t - overshoot);
}
static float Bounce(float t, float, float) {
    // The usual bounce of four arcs, reversed in time.
    t = 1 - t;
    constexpr float Stiffness = 7.5625f, Part = 1 / 2.75f;
    if (t < 1 * Part) return 1 - Stiffness * t * t;
    if (t < 2 * Part) return 1 - (Stiffness * (t - 1.5f * Part) * (t - 1.5f * Part) + 0.75f);
    if (t < 2.5f * Part) return 1 - (Stiffness * (t - 2.25f * Part) * (t - 2.25f * Part) + 0.9375f);
    return 1 - (Stiffness * (t - 2.625f * Part) * (t - 2.625f * Part) + 0.984375f);
}

// In the order of Ease::Name, which lists three variants per family.
constexpr WayIn families[] = {Sine, PowerOf<2>, PowerOf<3>, PowerOf<4>, PowerOf<5>,
                              Expo, Circ,       Elastic,    Back,       Bounce};

Ease Ease::Curve(AnimationCurve curve) {
    Ease ease(Linear);
    ease._curve = std::make_shared<const AnimationCurve>(std::move(curve));
    return ease;
}

float Ease::operator()(float time) const {
    if (_curve) return _curve->At(time * _curve->Length());
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (_name == Linear) return time;
    const WayIn wayIn = families[(_name - InSine) / 3];
    constexpr float Period = 0.3f;
    switch ((_name - InSine) % 3) {
        case 0:
            return wayIn(time, _overshoot, Period);
        case 1:
            return 1 - wayIn(1 - time, _overshoot, Period);
    }
    // Each half covers only half the distance, so overshoot and period grow to stay visible.
    const float overshoot = _overshoot * 1.525f, period = Period * 1.5f;
    return time < 0.5f ? wayIn(2 * time, overshoot, period) / 2
                       : 1 - wayIn(2 - 2 * time, overshoot, period) / 2;
}
