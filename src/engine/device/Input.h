#pragma once

#include <cstdint>
#include <vector>

#include <glm/vec2.hpp>

enum class TouchPhase : std::uint8_t { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int finger;
    TouchPhase phase;
    glm::vec2 position;  // in pixels from the lower left corner of the screen
    glm::vec2 restsAt{0};
    int restFrames = 0;  // that it has kept still there

    bool IsDown() const { return phase != TouchPhase::Ended && phase != TouchPhase::Cancelled; }
};

// The fingers on the screen, the same for everybody during a frame. On a desk the left mouse button is
// finger 0.
class Input {
public:
    static Input& Get();

    // In the order in which the fingers came; one that left is there for one more frame.
    const std::vector<Touch>& Touches() const { return _touches; }
    const Touch* Find(int finger) const;
    // Whether no finger is at work. A thumb that has kept still for half a second only rests.
    bool IsAtRest() const;

    // What the device or a test reports. Nothing gets lost between two frames: a tap shorter than a frame is
    // seen to begin in one and to end in the next.
    void Press(int finger, glm::vec2 position) { Report({finger, TouchPhase::Began, position}); }
    void Move(int finger, glm::vec2 position) { Report({finger, TouchPhase::Moved, position}); }
    void Release(int finger, glm::vec2 position) { Report({finger, TouchPhase::Ended, position}); }
    void Cancel(int finger) { Report({finger, TouchPhase::Cancelled, {}}); }
    void CancelAll();

    // For the frame loop.
    void BeginFrame();

private:
    void Report(const Touch& report) { _reports.push_back(report); }
    bool Take(const Touch& report);

    std::vector<Touch> _touches;
    std::vector<Touch> _reports;  // not yet seen by the game
    std::vector<int> _settled;    // fingers that show no more of their reports in this frame
};
