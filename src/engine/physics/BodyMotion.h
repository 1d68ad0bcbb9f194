#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layer.h"

#include <functional>
#include <vector>

class SceneObject;

// Moves a body of full cells between others: up to what stops it, along walls, and into openings of its own
// width when the finger is a little beside them.
class BodyMotion {
public:
    struct Cell {
        glm::vec2 offset;  // of its middle from the body's position
        Layer layer;
    };
    // Where the body would come to rest if it were released at a position.
    using RestPosition = std::function<glm::vec2(glm::vec2 position)>;

    // Colliders of the body's own object and of all below it never stop it.
    BodyMotion(const SceneObject& body, float cellSize, RestPosition nearestRest);

    void SetCells(std::vector<Cell> cells) { _cells = std::move(cells); }

    // Where the body gets to in one frame. Along each axis that is at most one cell: faster than any finger,
    // and nothing on the way is missed.
    glm::vec2 Move(glm::vec2 position, glm::vec2 aim);

    // How far the body could go from a position along an axis (0 is x, 1 is y), signed like `wanted`.
    float FreeWay(glm::vec2 position, int axis, float wanted);

private:
    struct Blocker {
        Box box;
        Layer layer;
    };

    void FindBlockers(glm::vec2 position, float reach);
    float FreeWayBetweenBlockers(glm::vec2 position, int axis, float wanted) const;

    const SceneObject& _body;
    float _cellSize;
    RestPosition _nearestRest;
    std::vector<Cell> _cells;
    std::vector<Blocker> _blockers;  // all that the current step can meet
};
