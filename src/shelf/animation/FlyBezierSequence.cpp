/*
 * Computes the whole path once, in the space of the parent that `flying` must have; a target that
 * moves later isn't followed.
 */
#include "shelf/animation/FlyBezierSequence.h"

#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <cmath>
#include <numbers>

#include <glm/common.hpp>

Tween FlyBezierSequence(UIRect& flying, const UIRect& target, float radius, float seconds) {
    const auto middle = [&space = *flying.Object().Parent()](const UIRect& rect) {
        return space.ToLocal(rect.ScreenPoint({0.5f, 0.5f}));
    };
    // Adds the shift between the two middles to the position, so a pivot away from the middle does
    // no harm.
    const glm::vec2 from = flying.Position(), to = from + middle(target) - middle(flying);
    const float angle = Random::Get().Float(0, 2 * std::numbers::pi_v<float>);
    const glm::vec2 bend = from + radius * glm::vec2(std::cos(angle), std::sin(angle));
    // A cubic curve, both of whose control points are `bend`.
    const auto fly = [&flying, from, bend, to](float part) {
        const float rest = 1 - part;
        // The two middle terms of the cubic add up to 3 * rest * part, as rest + part = 1.
        // Halfway, the weights are 0.125, 0.75 and 0.125.
        flying.SetPosition(rest * rest * rest * from + 3 * rest * part * bend + part * part * part * to);
        flying.Object().SetScale(glm::mix(flying.Object().Scale(), glm::vec2(1), part));
    };
    return Tween::Between(0, 1, seconds, fly).SetEase(Ease::InQuad).LinkTo(flying);
}
