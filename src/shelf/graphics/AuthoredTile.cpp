/*
 * Chooses which artist-made variant a tile shows by comparing its eight neighbours with an ordered
 * list of rules. A SuperCell does this for four quarter tiles that share one cell. For a wall, it
 * first decides which quarters are visible and then lets those apply their rules. For a cell of a
 * piece, every quarter is visible and the piece's own footprint takes the place of the board.
 */
#include "shelf/graphics/AuthoredTile.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

static bool Matches(const TilingRule& rule, const CellSet& occupied, Cell cell) {
    // Neighbours beyond the rule's list are not checked, so a rule with an empty list matches
    // everywhere and hides the rules after it.
    for (std::size_t i = 0; i < std::min(rule.neighbors.size(), NeighborOffsets.size()); ++i) {
        const auto state = occupied.contains(cell + NeighborOffsets[i]) ? GridNeighborState::Occupied
                                                                        : GridNeighborState::NotOccupied;
        if (rule.neighbors[i] != GridNeighborState::DontCare && rule.neighbors[i] != state) return false;
    }
    return true;
}

void RuleTileEnforcer::EnforceRules(const CellSet& occupied, Cell cell) {
    const auto& rules = _settings.rules;
    if (rules.empty() || _settings.variants.empty()) return;
    const auto found =
        std::ranges::find_if(rules, [&](const TilingRule& rule) { return Matches(rule, occupied, cell); });
    const int type = (found == rules.end() ? rules.front() : *found).tileType;
    // A type out of range shows the nearest variant: 7 shows number 3 if there are four.
    const int shown = std::clamp(type, 0, int(_settings.variants.size()) - 1);
    for (int i = 0; i < int(_settings.variants.size()); ++i) {
        const auto& variant = _settings.variants[std::size_t(i)];
        if (!variant) continue;
        // Destroying makes the choice final, because a later call can't bring back the other
        // variants.
        if (i != shown && _settings.destroysUnusedTiles)
            variant->Object().Destroy();
        else
            variant->Object().SetActive(i == shown);
    }
}

// The directions in which the quarters lie.
constexpr std::array<Cell, 4> Corners{{{-1, 1}, {1, 1}, {1, -1}, {-1, -1}}};

void SuperCell::EnforceRules(const Grid& grid, Cell wall) {
    const Cell size(grid.width, grid.height);
    // A cell equals its clamped self exactly when it lies within the grid.
    const auto isOpen = [&](Cell cell) {
        if (grid.dispensers.contains(cell)) return true;
        if (grid.playable) return grid.playable->contains(cell);
        return cell == glm::clamp(cell, Cell(0), size - 1);
    };
    // Dispensers count twice: they are open, so walls show a side to them, yet occupied for the
    // rules that pick the variant.
    CellSet occupied = grid.obstacles;
    occupied.insert(grid.dispensers.begin(), grid.dispensers.end());
    for (std::size_t i = 0; i < Corners.size(); ++i) {
        // Corners and tiles share their order. For the wall (2, 2) and the corner (1, 1), the
        // quarter shows if (3, 2), (2, 3) or (3, 3) is open. For the wall (0, 2) and the corner
        // (-1, 1), the diagonal cell (-1, 3) is off the grid, so the quarter stays hidden.
        const Cell corner = Corners[i], outside = wall + corner;
        const bool isAtEdge = outside != glm::clamp(outside, Cell(0), size - 1);
        const bool isShown = !isAtEdge && (isOpen(wall + Cell(corner.x, 0)) ||
                                           isOpen(wall + Cell(0, corner.y)) || isOpen(outside));
        _settings.tiles[i]->Object().SetActive(isShown);
        if (isShown) _settings.tiles[i]->EnforceRules(occupied, wall);
    }
}

void SuperCell::EnforceRules(std::span<const Cell> footprint, Cell cell) {
    for (const auto& tile : _settings.tiles) {
        tile->Object().SetActive(true);
        tile->EnforceRules(CellSet(footprint.begin(), footprint.end()), cell);
    }
}

// Includes hidden variants and empty slots, so check each Ref before use.
std::vector<Ref<SpriteRenderer>> SuperCell::GetSpriteRenderers() const {
    std::vector<Ref<SpriteRenderer>> all;
    for (const auto& tile : _settings.tiles)
        all.insert(all.end(), tile->GetSpriteRenderers().begin(), tile->GetSpriteRenderers().end());
    return all;
}
