#pragma once

#include "engine/scene/Ref.h"

#include <vector>

#include <glm/vec2.hpp>

class SceneObject;
struct Touch;

// Gives the fingers to what they press on canvases. A touch that begins on the UI never reaches the board.
class UITouches {
public:
    static UITouches& Get();

    // Whether this finger came down on the UI; it stays so until it leaves.
    bool IsTaken(int finger) const;
    // The first touch that came down beside the UI in this frame, or null.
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
        Ref<SceneObject> dragged{};  // what may take the finger, or below that; has it while `isPulling`
        glm::vec2 pressedAt{0};
        bool isPulling = false;
    };

    void Begin(const Touch& touch);
    // Two thumbs on two buttons would answer one question twice. One that only rests is in nobody's way.
    bool IsAnotherBusy(int finger) const;
    // Whether the finger pulls what lies below it. What it pressed before is let go without a click.
    bool PullsAlong(Finger& finger, const Touch& touch, glm::vec2 way);

    std::vector<Finger> _fingers;  // those on the UI
};
