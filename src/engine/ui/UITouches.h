#pragma once

#include "engine/scene/Ref.h"

#include <vector>

#include <glm/vec2.hpp>

class SceneObject;
struct Touch;

// Dispatches touches to the UI. A touch that begins on the UI never reaches the board.
class UITouches {
public:
    static UITouches& Get();

    // Whether this finger came down on the UI. Remains true through the frame in which it is lifted.
    bool IsTaken(int finger) const;
    // The first touch that began outside the UI in this frame, or null.
    const Touch* FindNewBeside() const;
    // Whether the UI would catch a touch here.
    static bool IsOverUI(glm::vec2 screenPosition);

    // For the frame loop.
    void Process();

private:
    struct Finger {
        int id;
        glm::vec2 position;
        Ref<SceneObject> target{};
        bool isOver = false;
        Ref<SceneObject> dragged{};  // innermost drag target, then the one that took the drag
        glm::vec2 pressedAt{0};
        bool isPulling = false;
    };

    void Begin(const Touch& touch);
    // Whether another finger presses a button or drags. Only one may, so that no two buttons are clicked at
    // once.
    bool IsAnotherBusy(int finger) const;
    // Whether the finger is dragging. When a drag begins, what it had pressed is released without a click.
    bool PullsAlong(Finger& finger, const Touch& touch, glm::vec2 way);

    std::vector<Finger> _fingers;  // fingers on the UI
};
