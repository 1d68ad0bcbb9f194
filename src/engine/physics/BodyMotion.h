#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layer.h"

#include <vector>

class SceneObject;

// Moves a body made of grid cells between colliders: up to obstacles, along walls, and into openings of its
// own width that the finger misses by a little.
class BodyMotion {
public:
    struct Cell {
        glm::vec2 offset;  // from the body's position to the middle of the cell
        Layer layer;
    };

    // Colliders of the body's object and its descendants never stop it.
    BodyMotion(const SceneObject& body, float cellSize);

    // `onGrid` is any position of the body at which its cells are aligned with the grid.
    void SetCells(std::vector<Cell> cells, glm::vec2 onGrid);

    // Returns the position after one step towards `aim`. Steps are less than half a cell along each axis,
    // except those aside into an opening.
    glm::vec2 Move(glm::vec2 position, glm::vec2 aim);

private:
    struct Blocker {
        Box box;
        Layer layer;
    };

    void FindBlockers(glm::vec2 position, float reach);
    // How far the body can move from a position along an axis (0 is x, 1 is y), signed like `wanted`.
    float FreeWay(glm::vec2 position, int axis, float wanted) const;
    float WayTowards(glm::vec2 aim, glm::vec2 from, int axis, float maxCells) const;

    const SceneObject& _body;
    float _cellSize;
    std::vector<Cell> _cells;
    glm::vec2 _onGrid{0};
    std::vector<Blocker> _blockers;  // everything within reach of the current step
};
