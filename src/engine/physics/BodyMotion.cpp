#include "engine/physics/BodyMotion.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

// All distances are in cells.
// Less than half a cell, so no cell is skipped between two checks.
constexpr float LongestStep = 0.45f;
// How far ahead a step aside is evaluated.
constexpr float Outlook = 1;
// A step aside has to gain this many times its length. Lower values let pieces flicker at corners when the
// finger trembles, higher ones let them get stuck there and in niches.
constexpr float GainOfStepAside = 1.5f;
// Tolerated overlap, so that rounding errors never stop a piece at a seam.
constexpr float Slack = 0.001f;
// Colliders this close to the middle of a cell count as lying under the body and don't block it. Pieces
// swallow from the same distance, so a ball that they can't take any more lets them pass.
constexpr float LiesOn = 0.5f;

BodyMotion::BodyMotion(const SceneObject& body, float cellSize) : _body(body), _cellSize(cellSize) {}

void BodyMotion::SetCells(std::vector<Cell> cells, glm::vec2 onGrid) {
    _cells = std::move(cells);
    _onGrid = onGrid;
}

glm::vec2 BodyMotion::Move(glm::vec2 position, glm::vec2 aim) {
    FindBlockers(position, (LongestStep + Outlook) * _cellSize);
    for (const int axis : {0, 1}) position[axis] += WayTowards(aim, position, axis, LongestStep);

    glm::vec2 best = position;
    float maxGained = Slack * _cellSize;
    for (const int axis : {0, 1}) {
        if (std::abs(WayTowards(aim, position, axis, Outlook)) > Slack * _cellSize) continue;
        // The body is blocked, but a neighbouring grid line may be free.
        const int across = 1 - axis;
        const float line = (position[across] - _onGrid[across]) / _cellSize;
        for (const float nextLine : {std::floor(line), std::ceil(line)}) {
            const glm::vec2 onLine = _onGrid + nextLine * _cellSize;
            const float aside = WayTowards(onLine, position, across, 1);
            glm::vec2 place = position;
            place[across] += aside;
            const float ahead = WayTowards(aim, place, axis, Outlook);
            const float gained = std::abs(ahead) - GainOfStepAside * std::abs(aside);
            if (gained <= maxGained) continue;
            maxGained = gained;
            place[axis] += WayTowards(aim, place, axis, LongestStep);
            best = place;
        }
    }
    return best;
}

float BodyMotion::WayTowards(glm::vec2 aim, glm::vec2 from, int axis, float maxCells) const {
    const float longest = maxCells * _cellSize;
    return FreeWay(from, axis, glm::clamp(aim[axis] - from[axis], -longest, longest));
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
    // A blocker that lies under a cell which it would stop doesn't stop the other cells either. One that a
    // cell may pass still stops the others.
    std::erase_if(_blockers, [&](const Blocker& other) {
        return std::ranges::any_of(_cells, [&](const Cell& cell) {
            if (!Physics::Get().Stops(cell.layer, other.layer)) return false;
            const glm::vec2 apart = glm::abs(other.box.centre - position - cell.offset);
            return std::max(apart.x, apart.y) <= (LiesOn + Slack) * _cellSize;
        });
    });
}

float BodyMotion::FreeWay(glm::vec2 position, int axis, float wanted) const {
    const int across = 1 - axis;
    const float sign = wanted < 0 ? -1.0f : 1.0f;
    float free = std::abs(wanted);
    for (const Cell& cell : _cells) {
        const glm::vec2 middle = position + cell.offset;
        for (const Blocker& other : _blockers) {
            const glm::vec2 apart = other.box.centre - middle;
            const glm::vec2 reach = other.box.half + _cellSize * 0.5f;
            if (std::abs(apart[across]) >= reach[across] - Slack * _cellSize) continue;  // not in the way
            // Already under the cell, or behind it.
            if (sign * apart[axis] <= (LiesOn + Slack) * _cellSize) continue;
            if (!Physics::Get().Stops(cell.layer, other.layer)) continue;
            free = std::min(free, std::max(sign * apart[axis] - reach[axis], 0.0f));
        }
    }
    return sign * free;
}
