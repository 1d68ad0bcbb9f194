#include "core-play/board/BoardContext.h"

#include "engine/physics/Collider.h"

#include <cmath>

Box BoxAround(const CellBounds& cells) {
    return {glm::vec2(cells.lowest + cells.highest) / 2.0f + MiddleOfCell, glm::vec2(cells.Size()) / 2.0f};
}

glm::vec2 MiddleOf(std::span<const Cell> cells) {
    return BoxAround(CellBounds(cells)).centre;
}

bool BoardContext::InBounds(Cell cell) const {
    return cell == Clamp(cell);
}

Cell BoardContext::Clamp(Cell cell) const {
    return glm::clamp(cell, Cell(0), Cell(_width - 1, _height - 1));
}

Cell BoardContext::WorldToCell(glm::vec2 world) {
    return {std::lrint(world.x), std::lrint(world.y)};
}
