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
    int restFrames = 0;  // spent near restsAt

    bool IsDown() const { return phase != TouchPhase::Ended && phase != TouchPhase::Cancelled; }
};

// The touches on the screen, constant during a frame. On a desktop the left mouse button is finger 0.
class Input {
public:
    static Input& Get();

    // In the order in which they began. Ended touches stay for the frame in which they end.
    const std::vector<Touch>& Touches() const { return _touches; }
    const Touch* Find(int finger) const;
    // Whether no finger is active. One that hasn't moved for half a second counts as resting.
    bool IsAtRest() const;

    // Reported by the device or a test. Reports are queued, so a tap shorter than a frame begins in one frame
    // and ends in the next.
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
    std::vector<Touch> _reports;  // not yet applied
    std::vector<int> _settled;    // fingers whose further reports wait for the next frame
};
