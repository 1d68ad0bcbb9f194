/*
 * Computes the offsets of punches and shakes and the points of smooth paths. A plan lists swings
 * with rising end times, the last of which leads back to zero; FactorAt() then finds the swing for
 * a moment and eases within it. A Line measures its curve once when constructed, and At() uses
 * these lengths to turn a share of the distance into a place on the curve.
 */
#include "engine/core/TweenCourses.h"

#include "engine/core/Random.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <numbers>

namespace TweenCourses {

// At least one swing out and one back, however short the tween.
static int CountSwings(float seconds, int vibrato) {
    // The fraction is cut off: 10 swings per second make 5 swings in 0.5 seconds, and 2 instead of
    // 1 in 0.1 seconds.
    return std::max(2, int(float(vibrato) * seconds));
}

// Later swings take longer, like those of a spring coming to rest.
static float SwingEnd(int index, int count) {
    // For 3 swings the ends are 2/12, 6/12 and 1, so the swings take 1/6, 1/3 and 1/2 of the time.
    const auto passed = float((index + 1) * (index + 2)), all = float(count * (count + 1));
    return index == count - 1 ? 1 : passed / all;
}

std::vector<Swing> PlanPunch(float seconds, int vibrato, float elasticity) {
    const int count = CountSwings(seconds, vibrato);
    std::vector<Swing> swings;
    for (int i = 0; i < count; ++i) {
        // With 5 swings and elasticity 0.5 the factors are 1, -0.4, 0.6, -0.2 and 0. Elasticity
        // scales only the swings to the opposite side.
        const float strength = i == count - 1 ? 0 : 1 - float(i) / float(count);
        swings.push_back({SwingEnd(i, count), glm::vec4(i % 2 == 0 ? strength : -strength * elasticity)});
    }
    return swings;
}

std::vector<Swing> PlanShake(float seconds, int vibrato, float randomness, bool fadesOut) {
    const int count = CountSwings(seconds, vibrato);
    const auto stray = [randomness] {
        return Random::Get().Float(-randomness, randomness) * std::numbers::pi_v<float> / 180;
    };
    std::vector<Swing> swings;
    // The first direction is drawn from the full circle. All random numbers are drawn here, so
    // FactorAt() gives the same result for the same share.
    float angle = Random::Get().Float(0, 2 * std::numbers::pi_v<float>);
    float side = 1;
    for (int i = 0; i < count; ++i) {
        // The last swing has no strength even without fading, so that the value returns to its
        // start.
        const float strength = i == count - 1 ? 0 : fadesOut ? 1 - float(i) / float(count) : 1;
        // In x and y the direction reverses and strays; along a single axis the distance varies instead.
        const float reach = side * (0.5f + 0.5f * std::abs(std::cos(stray())));
        const float end = fadesOut ? SwingEnd(i, count) : float(i + 1) / float(count);
        swings.push_back({end, strength * glm::vec4(std::cos(angle), std::sin(angle), reach, reach)});
        angle += std::numbers::pi_v<float> + stray();
        side = -side;
    }
    return swings;
}

glm::vec4 FactorAt(const std::vector<Swing>& swings, const Ease& ease, float share) {
    glm::vec4 from(0);
    float begin = 0;
    for (const Swing& swing : swings) {
        // Each swing is eased on its own. If one lasts from 1/6 to 1/2, a share of 1/3 is halfway
        // through it. The strict comparison also rules out a division by zero for shares from 0
        // on.
        if (share < swing.end)
            return from + (swing.factor - from) * ease((share - begin) / (swing.end - begin));
        from = swing.factor;
        begin = swing.end;
    }
    return glm::vec4(0);
}

// Each segment is measured as this many straight pieces, so the constant speed is an
// approximation.
constexpr std::size_t SamplesPerSegment = 10;

Line::Line(std::vector<glm::vec3> points) : _points(std::move(points)) {
    // The lengths stay empty for a single point, which tells At() to return that point.
    if (_points.size() < 2) return;
    float walked = 0;
    glm::vec3 last = _points.front();
    _lengths.push_back(0);
    for (std::size_t segment = 0; segment + 1 < _points.size(); ++segment)
        for (std::size_t sample = 1; sample <= SamplesPerSegment; ++sample) {
            const glm::vec3 next = On(segment, float(sample) / SamplesPerSegment);
            walked += glm::distance(last, next);
            _lengths.push_back(walked);
            last = next;
        }
}

// Goes from point `segment` at share 0 to the next one at share 1, so `segment` must be at most
// the number of points minus 2.
glm::vec3 Line::On(std::size_t segment, float share) const {
    const std::size_t last = _points.size() - 1;
    const glm::vec3 b = _points[segment], c = _points[segment + 1];
    // Extrapolates the control points beyond both ends.
    const glm::vec3 a = segment > 0 ? _points[segment - 1] : b + b - c;
    const glm::vec3 d = segment + 1 < last ? _points[segment + 2] : c + c - b;
    return 0.5f * (2.0f * b + (c - a) * share + (2.0f * a - 5.0f * b + 4.0f * c - d) * share * share +
                   (3.0f * b - a - 3.0f * c + d) * share * share * share);
}

glm::vec3 Line::At(float share) const {
    // Needs at least one point. Shares beyond 0 and 1, as from an overshooting ease, stay at the
    // ends of the line.
    if (_lengths.empty() || share <= 0) return _points.front();
    if (share >= 1) return _points.back();
    const float walked = share * _lengths.back();
    // The search leaves out the first and last length, so `sample` and `sample + 1` are valid
    // indices even if rounding pushes `walked` to the total.
    const auto next = std::upper_bound(_lengths.begin() + 1, _lengths.end() - 1, walked);
    const auto sample = std::size_t(next - _lengths.begin()) - 1;
    const float length = _lengths[sample + 1] - _lengths[sample];
    const float place = float(sample) + (length > 0 ? (walked - _lengths[sample]) / length : 0);
    // With 3 points, place 13.5 lies in segment 1 at share 0.35. The limit keeps place 20, the
    // very end, in segment 1 at share 1.
    const auto segment = std::min(std::size_t(place) / SamplesPerSegment, _points.size() - 2);
    return On(segment, place / SamplesPerSegment - float(segment));
}

}  // namespace TweenCourses
