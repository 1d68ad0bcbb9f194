#pragma once

#include <glm/vec2.hpp>

// Receives touches on a canvas. All targets of an object get the same calls, and a finger stays with the
// object that it pressed until it is lifted.
class ITouchTarget {
public:
    virtual ~ITouchTarget() = default;

    virtual void OnPress(glm::vec2 /*position*/) {}  // in pixels of the screen
    virtual void OnRelease() {}
    // Follows OnRelease if the finger was still on the object.
    virtual void OnClick() {}

    // The finger enters or leaves the object. OnEnter also precedes OnPress; OnExit also follows the lift.
    virtual void OnEnter() {}
    virtual void OnExit() {}
};

// Can be dragged, even from a button inside it. After a short distance it takes the finger over from that
// button, which then gets no OnClick.
class IDragTarget {
public:
    virtual ~IDragTarget() = default;

    // A finger came down on it or on something inside it.
    virtual void OnTouched() {}
    // Whether a drag in this direction is meant for it. If not, drag targets above it in the tree are asked.
    virtual bool TakesDrag(glm::vec2 way) const = 0;
    virtual void OnPull(glm::vec2 way) = 0;
    virtual void OnLetGo() {}
};
