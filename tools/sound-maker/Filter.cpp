#include "tools/sound-maker/Filter.h"

#include "tools/sound-maker/Sound.h"

#include <cmath>
#include <numbers>

// A state-variable filter with trapezoidal integrators: stable even while its corner frequency changes.
Filter::Bands Filter::Next(double input, double cornerHertz, double narrowness) {
    const double step = std::tan(std::numbers::pi * cornerHertz / SampleRate);
    const double damping = 1 / narrowness;
    const double high = (input - (damping + step) * _first - _second) / (1 + step * (step + damping));
    const double middle = _first + step * high;
    const double low = _second + step * middle;
    _first = middle + step * high;
    _second = low + step * middle;
    return {low, middle, high};
}
