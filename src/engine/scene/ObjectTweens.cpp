/*
 * Builds tweens from a getter and a setter for one part of an object's local pose. The lambdas
 * hold a plain reference to the object, so the link to it is needed to end the tween before that
 * reference dangles.
 */
#include "engine/scene/ObjectTweens.h"

#include "engine/scene/SceneObject.h"

Tween MoveTo(SceneObject& object, glm::vec2 place, float seconds) {
    return Tween::To([&object] { return glm::vec2(object.Position()); },
                     [&object](glm::vec2 now) { object.SetPosition(now); }, place, seconds)
        .LinkTo(object);
}

Tween ScaleTo(SceneObject& object, glm::vec2 scale, float seconds) {
    return Tween::To([&object] { return object.Scale(); }, [&object](glm::vec2 now) { object.SetScale(now); },
                     scale, seconds)
        .LinkTo(object);
}

// Degrees are taken as they are, not as the shortest way: from 350 to 10 the object turns back by
// 340.
Tween RotateTo(SceneObject& object, float degrees, float seconds) {
    return Tween::To([&object] { return object.Rotation(); },
                     [&object](float now) { object.SetRotation(now); }, degrees, seconds)
        .LinkTo(object);
}

Tween PunchBy(SceneObject& object, float scale, float seconds, int vibrato, float elasticity) {
    return Tween::Punch([&object] { return object.Scale(); },
                        [&object](glm::vec2 now) { object.SetScale(now); }, glm::vec2(scale), seconds,
                        vibrato, elasticity)
        .LinkTo(object);
}
