#pragma once

#include <glm/vec2.hpp>

// What on a canvas reacts to touches. All that sit on one object hear the same; a finger belongs to the
// object that it pressed until it is lifted.
class ITouchTarget {
public:
    virtual ~ITouchTarget() = default;

    virtual void OnPress(glm::vec2 /*position*/) {}  // in pixels of the screen
    virtual void OnRelease() {}
    // After the release, when the finger was still on the object.
    virtual void OnClick() {}

    // The finger comes over the object, at first right before the press, and leaves it, at last when lifted.
    virtual void OnEnter() {}
    virtual void OnExit() {}
};

// What a finger can pull along, whatever lies on it. Once the finger has gone a little way, this takes it
// from the button that it pressed, which then hears of no click.
class IDragTarget {
public:
    virtual ~IDragTarget() = default;

    // A finger came down on it, or on what lies on it.
    virtual void OnTouched() {}
    // Whether a finger that goes this way is meant for it. If not, what lies further below may take it.
    virtual bool TakesDrag(glm::vec2 way) const = 0;
    virtual void OnPull(glm::vec2 way) = 0;
    virtual void OnLetGo() {}
};
