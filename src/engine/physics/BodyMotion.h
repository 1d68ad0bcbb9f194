#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layer.h"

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

    // Colliders of the body's own object and of all below it never stop it.
    BodyMotion(const SceneObject& body, float cellSize);

    // `onGrid` is any position of the body in which its cells lie on the grid.
    void SetCells(std::vector<Cell> cells, glm::vec2 onGrid);

    // Where one step takes the body: less than half a cell, so that nothing on the way is missed.
    glm::vec2 Move(glm::vec2 position, glm::vec2 aim);

private:
    struct Blocker {
        Box box;
        Layer layer;
    };

    void FindBlockers(glm::vec2 position, float reach);
    // How far the body could go from a position along an axis (0 is x, 1 is y), signed like `wanted`.
    float FreeWay(glm::vec2 position, int axis, float wanted) const;
    float WayTowards(glm::vec2 aim, glm::vec2 from, int axis, float mostCells) const;

    const SceneObject& _body;
    float _cellSize;
    std::vector<Cell> _cells;
    glm::vec2 _onGrid{0};
    std::vector<Blocker> _blockers;  // all that the current step can meet
};
