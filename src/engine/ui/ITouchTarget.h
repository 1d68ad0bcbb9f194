#pragma once

#include <glm/vec2.hpp>

// What on a canvas reacts to touches. A finger belongs to the target that it pressed until it leaves.
class ITouchTarget {
public:
    virtual ~ITouchTarget() = default;

    // Positions and ways are in pixels of the screen.
    virtual void OnPress(glm::vec2 /*position*/) {}
    virtual void OnDrag(glm::vec2 /*position*/, glm::vec2 /*way*/) {}
    virtual void OnRelease() {}
    // After the release, when the finger was still on the target.
    virtual void OnClick() {}

    // Looks as if it were switched off.
    virtual bool LooksDisabled() const { return false; }
};
