/*
 * Turns queued reports into a list of touches that changes only in BeginFrame. Each frame drops
 * the touches that ended in the last one, applies the reports in order, and then measures how long
 * each finger has rested.
 */
#include "engine/device/Input.h"

#include "engine/core/ProcessWide.h"

#include <algorithm>

#include <glm/geometric.hpp>

constexpr int RestFrames = 30;
constexpr float MaxRoll = 12;  // in pixels, of a resting thumb

Input& Input::Get() {
    static ProcessWide<Input> input;
    return *input;
}

const Touch* Input::Find(int finger) const {
    const auto found = std::find_if(_touches.begin(), _touches.end(),
                                    [finger](const Touch& touch) { return touch.finger == finger; });
    return found == _touches.end() ? nullptr : &*found;
}

bool Input::IsAtRest() const {
    // Also true without touches. A finger still counts as active at 30 frames, and as resting from
    // 31.
    return std::ranges::all_of(_touches, [](const Touch& touch) { return touch.restFrames > RestFrames; });
}

void Input::CancelAll() {
    _reports.clear();  // touches that no frame has seen need no end
    // These reports are queued as well, so the touches end in the next BeginFrame.
    for (const Touch& touch : _touches)
        if (touch.IsDown()) Cancel(touch.finger);
}

void Input::BeginFrame() {
    std::erase_if(_touches, [](const Touch& touch) { return !touch.IsDown(); });
    for (Touch& touch : _touches) touch.phase = TouchPhase::Stationary;

    _settled.clear();
    std::erase_if(_reports, [this](const Touch& report) { return Take(report); });

    for (Touch& touch : _touches) {
        ++touch.restFrames;
        // restsAt stays put during small moves, so slow drift adds up: at 5 pixels a frame, the
        // third frame reaches 15 and restarts the count.
        if (touch.phase != TouchPhase::Began && touch.IsDown() &&
            glm::distance(touch.position, touch.restsAt) < MaxRoll)
            continue;
        touch.restsAt = touch.position;
        touch.restFrames = 0;
    }
}

// Returns false if the report has to wait for the next frame.
bool Input::Take(const Touch& report) {
    // Once a finger has begun or ended, its later reports wait. If a press and a release arrive
    // together, this frame takes the press and the next one the release.
    if (std::find(_settled.begin(), _settled.end(), report.finger) != _settled.end()) return false;
    Touch* touch = const_cast<Touch*>(Find(report.finger));
    if (report.phase == TouchPhase::Began) {
        if (touch) return true;
        _touches.push_back(report);
        _settled.push_back(report.finger);
        return true;
    }
    if (!touch) return true;
    touch->phase = report.phase;
    // A cancelling report carries no real position, so the last one is kept.
    if (report.phase != TouchPhase::Cancelled) touch->position = report.position;
    if (!touch->IsDown()) _settled.push_back(report.finger);
    return true;
}
