/*
 * Builds the motions for animated values. Each factory function wraps its formula in a course, a
 * function from start value, ease and share of time to the current value, and Move() registers a
 * motion that runs it. Punch and shake plan their swings when the tween is created and add them to
 * the start value. A path has to wait for the start value, so its line is built on the first call
 * of its course.
 */
#pragma once

// The templates behind Tween's factory functions. Included by Tween.h.

#include "engine/core/Tween.h"

#include <cmath>
#include <optional>

namespace TweenCourses {

// One offset of a punch or shake, reached at `end` as a share of the whole time. The factors apply to the
// axes of a vector; plain numbers use w.
struct Swing {
    // Rises from swing to swing and is 1 for the last one; FactorAt() relies on this order.
    float end;
    glm::vec4 factor;
};
std::vector<Swing> PlanPunch(float seconds, int vibrato, float elasticity);
std::vector<Swing> PlanShake(float seconds, int vibrato, float randomness, bool fadesOut);
glm::vec4 FactorAt(const std::vector<Swing>& swings, const Ease& ease, float share);

// A punch has the same factor in all four components. In a shake, x and y hold a direction, while
// z and w hold a signed distance that suits a single axis.
inline float Scale(float strength, glm::vec4 factor) {
    return strength * factor.w;
}
inline glm::vec2 Scale(glm::vec2 strength, glm::vec4 factor) {
    return strength * glm::vec2(factor);
}
inline glm::vec3 Scale(glm::vec3 strength, glm::vec4 factor) {
    return strength * glm::vec3(factor);
}

// A Catmull-Rom spline through points, traversed at a constant speed.
class Line {
public:
    // A single point is enough and makes a line that stays there.
    explicit Line(std::vector<glm::vec3> points);
    glm::vec3 At(float share) const;

private:
    glm::vec3 On(std::size_t segment, float share) const;

    std::vector<glm::vec3> _points;
    // Begins with 0 and never decreases, as the binary search in At() requires.
    std::vector<float> _lengths;  // travelled up to each sample
};

// Lets Line work in three dimensions only. Along() drops the added z when it converts the result
// back.
inline glm::vec3 Widen(glm::vec2 point) {
    return glm::vec3(point, 0);
}
inline glm::vec3 Widen(glm::vec3 point) {
    return point;
}

}  // namespace TweenCourses

template <class T, class Get, class Set>
std::shared_ptr<ValueMotion<T>> Tween::Move(Get get, Set set, typename ValueMotion<T>::Course course,
                                            float seconds) {
    auto motion =
        std::make_shared<ValueMotion<T>>(std::move(get), std::move(set), std::move(course), seconds);
    // Registered here, so that the tween runs even if the caller drops the returned handle.
    Motions::Get().Add(motion);
    return motion;
}

template <class Get, class Set, class T>
ValueTween<T> Tween::To(Get get, Set set, std::type_identity_t<T> end, float seconds) {
    return ValueTween<T>(Move<T>(
        std::move(get), std::move(set),
        [end = std::move(end)](const T& start, const Ease& ease, float share) -> T {
            const float way = ease(share);
            // Returns the exact end, which the sum can miss through rounding: from 100000000 to
            // 0.1 it would give 0 as a float. An ease that goes beyond 1 takes the value past its
            // end for a while.
            return way == 1 ? end : T(start + (end - start) * way);
        },
        seconds));
}

template <class Set>
Tween Tween::Between(float from, float to, float seconds, Set set) {
    // The getter returns a constant, so the tween starts at `from` without reading anything from
    // outside.
    return To([from] { return from; }, std::move(set), to, seconds);
}

template <class Get, class Set, class T>
Tween Tween::Punch(Get get, Set set, std::type_identity_t<T> strength, float seconds, int vibrato,
                   float elasticity) {
    return Tween(Move<T>(
        std::move(get), std::move(set),
        [strength, swings = TweenCourses::PlanPunch(seconds, vibrato, elasticity)](
            const T& start, const Ease& ease, float share) -> T {
            // Offsets apply to the start, not to the last value, so they don't add up. A strength
            // of 10 with 5 swings and elasticity 1 peaks at +10, -8, +6 and -4, then returns to
            // the start.
            return start + TweenCourses::Scale(strength, TweenCourses::FactorAt(swings, ease, share));
        },
        seconds));
}

template <class Get, class Set, class T>
Tween Tween::Shake(Get get, Set set, std::type_identity_t<T> strength, float seconds, int vibrato,
                   float randomness, bool fadesOut) {
    return Tween(Move<T>(
        std::move(get), std::move(set),
        [strength, swings = TweenCourses::PlanShake(seconds, vibrato, randomness, fadesOut)](
            const T& start, const Ease& ease, float share) -> T {
            return start + TweenCourses::Scale(strength, TweenCourses::FactorAt(swings, ease, share));
        },
        seconds));
}

template <class Get, class Set, class T>
Tween Tween::Along(Get get, Set set, std::vector<T> points, float seconds) {
    // The lambda is mutable because it keeps the line between calls. Later calls follow that line
    // and no longer look at `start`.
    return Tween(Move<T>(
        std::move(get), std::move(set),
        [points = std::move(points), line = std::optional<TweenCourses::Line>()](
            const T& start, const Ease& ease, float share) mutable -> T {
            if (!line) {
                // The start is the first point, so the line has one even if `points` is empty; the
                // value then stays where it is.
                std::vector<glm::vec3> all{TweenCourses::Widen(start)};
                for (const T& point : points) all.push_back(TweenCourses::Widen(point));
                line.emplace(std::move(all));
            }
            return T(line->At(ease(share)));
        },
        seconds));
}

template <class Get, class Set, class T>
Tween Tween::Jump(Get get, Set set, std::type_identity_t<T> end, float height, int jumps, float seconds) {
    return Tween(Move<T>(
                     std::move(get), std::move(set),
                     [end, height, jumps](const T& start, const Ease& ease, float share) -> T {
                         const float way = ease(share);
                         // The position within the current jump, from 0 to 1. With 2 jumps, a way
                         // of 0.25 gives 0.5, the top of the first one; a way of 1 gives 0, so the
                         // last jump lands exactly at the end.
                         const float jump = way * jumps - std::floor(way * jumps);
                         T place = start + (end - start) * way;
                         // The parabola 4j(1 - j) is 0 at both ends of a jump and 1 in its middle.
                         // It is added to the straight way, so start and end may differ in height.
                         place.y += height * 4 * jump * (1 - jump);
                         return place;
                     },
                     seconds))
        .SetEase(Ease::Linear);
}
