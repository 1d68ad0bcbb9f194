#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>

#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <unordered_set>

// A place on the board: x counts columns from the left, y rows from the lowest one upwards.
using Cell = glm::ivec2;

struct CellHash {
    std::size_t operator()(Cell cell) const {
        const auto both = std::uint64_t(std::uint32_t(cell.x)) << 32 | std::uint32_t(cell.y);
        return both * 0x9E3779B97F4A7C15u >> 16;
    }
};

template <class T>
using CellMap = std::unordered_map<Cell, T, CellHash>;
using CellSet = std::unordered_set<Cell, CellHash>;
