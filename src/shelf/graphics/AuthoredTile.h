#pragma once

#include "core-play/model/Cell.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

class SpriteRenderer;

// Tiles whose look depends on their neighbours by rules that an artist wrote. The board's own tiles need no
// rules, see RuleTile.
enum class GridNeighborState { DontCare, NotOccupied, Occupied, Dispenser };

struct TilingRule {
    int tileType = 0;                            // index of the variant to show
    std::vector<GridNeighborState> neighbors{};  // in the order of NeighborOffsets; missing ones don't matter
    int id = 0;                                  // for the author's tools
};

// Row by row, from the upper left.
inline constexpr std::array<Cell, 8> NeighborOffsets{
    {{-1, 1}, {0, 1}, {1, 1}, {-1, 0}, {1, 0}, {-1, -1}, {0, -1}, {1, -1}}};

// Shows the variant of the first rule that matches, else that of rule 0.
class RuleTileEnforcer final : public Component {
public:
    struct Settings {
        std::vector<TilingRule> rules;
        bool destroysUnusedTiles = false;
        std::vector<Ref<SpriteRenderer>> variants;
    };
    explicit RuleTileEnforcer(Settings settings) : _settings(std::move(settings)) {}

    void EnforceRules(const CellSet& occupied, Cell cell);
    const std::vector<Ref<SpriteRenderer>>& GetSpriteRenderers() const { return _settings.variants; }

private:
    Settings _settings;
};

// A cell that is drawn in quarters: upper left, upper right, lower right, lower left.
class SuperCell final : public Component {
public:
    struct Settings {
        std::array<Ref<RuleTileEnforcer>, 4> tiles;
    };
    explicit SuperCell(Settings settings) : _settings(std::move(settings)) {}

    struct Grid {
        int width = 0, height = 0;
        CellSet obstacles, dispensers;
        std::optional<CellSet> playable;  // empty: the whole grid
    };
    // A wall draws the quarters that face floor or dispensers, but none at the grid's outer edge.
    void EnforceRules(const Grid& grid, Cell wall);
    // A cell of a piece draws them all.
    void EnforceRules(std::span<const Cell> footprint, Cell cell);
    std::vector<Ref<SpriteRenderer>> GetSpriteRenderers() const;

private:
    Settings _settings;
};
