#include "engine/physics/BodyMotion.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

// All in cells.
constexpr float LongestStep = 1;
// How far off the grid line a finger may be to find its way into an opening. With less, pieces wait at
// corners; with much more they jump visibly.
constexpr float MostAside = 0.3f;
// A step aside has to gain this many times its length. With less, a trembling finger makes the piece flip at
// corners; with more, it enters late.
constexpr float GainOfStepAside = 1.5f;
// Bodies may overlap by this much without stopping each other: rounding never catches a piece at a seam.
constexpr float Slack = 0.001f;

BodyMotion::BodyMotion(const SceneObject& body, float cellSize, RestPosition nearestRest)
    : _body(body), _cellSize(cellSize), _nearestRest(std::move(nearestRest)) {}

glm::vec2 BodyMotion::Move(glm::vec2 position, glm::vec2 aim) {
    const float longest = LongestStep * _cellSize;
    aim = glm::clamp(aim, position - longest, position + longest);
    FindBlockers(position, (LongestStep + MostAside) * _cellSize);

    const auto slide = [this](glm::vec2& from, int axis, glm::vec2 to) {
        const float way = FreeWayBetweenBlockers(from, axis, to[axis] - from[axis]);
        from[axis] += way;
        return std::abs(way);
    };
    glm::vec2 place = position;
    slide(place, 0, aim);
    slide(place, 1, aim);

    // Where it is blocked, the grid line may lead on.
    const glm::vec2 line = _nearestRest(place);
    for (const int axis : {0, 1}) {
        const int across = 1 - axis;
        if (std::abs(line[across] - place[across]) > MostAside * _cellSize) continue;
        glm::vec2 fromLine = place;
        const float aside = slide(fromLine, across, line);
        const float ahead = slide(fromLine, axis, aim);
        if (ahead > GainOfStepAside * aside + Slack * _cellSize) return fromLine;
    }
    return place;
}

float BodyMotion::FreeWay(glm::vec2 position, int axis, float wanted) {
    FindBlockers(position, std::abs(wanted));
    return FreeWayBetweenBlockers(position, axis, wanted);
}

void BodyMotion::FindBlockers(glm::vec2 position, float reach) {
    _blockers.clear();
    if (_cells.empty()) return;
    glm::vec2 lowest = _cells.front().offset, highest = lowest;
    for (const Cell& cell : _cells) {
        lowest = glm::min(lowest, cell.offset);
        highest = glm::max(highest, cell.offset);
    }
    const Box around{position + (lowest + highest) * 0.5f,
                     (highest - lowest) * 0.5f + _cellSize * 0.5f + reach};
    Physics::Get().VisitInBox(around, [this](const Collider& collider) {
        if (!collider.Object().IsBelow(_body))
            _blockers.push_back({collider.Bounds(), collider.Object().GetLayer()});
    });
}

float BodyMotion::FreeWayBetweenBlockers(glm::vec2 position, int axis, float wanted) const {
    const int across = 1 - axis;
    const float sign = wanted < 0 ? -1.0f : 1.0f;
    float free = std::abs(wanted);
    for (const Cell& cell : _cells) {
        const glm::vec2 middle = position + cell.offset;
        for (const Blocker& other : _blockers) {
            const glm::vec2 apart = other.box.centre - middle;
            const glm::vec2 reach = other.box.half + _cellSize * 0.5f;
            if (std::abs(apart[across]) >= reach[across] - Slack * _cellSize) continue;  // beside the way
            // What it already lies in doesn't hold it.
            if (sign * apart[axis] <= reach[axis] / 2) continue;
            if (!Physics::Stops(cell.layer, other.layer)) continue;
            free = std::min(free, std::max(sign * apart[axis] - reach[axis], 0.0f));
        }
    }
    return sign * free;
}
