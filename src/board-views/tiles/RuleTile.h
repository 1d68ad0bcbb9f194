#pragma once

#include "board-views/themes/BoardSkin.h"

#include <array>
#include <string_view>

// The five looks that a quarter of a cell can have in a shape of many cells. They are drawn for the upper
// left quarter and mirrored for the others. Inner corners are drawn last: they reach into their neighbours.
enum class TileVariant { Outer, Top, Left, Fill, Inner };

// One table for everything that melts together: walls, pieces, their borders, shadows and covers. The
// neighbours are those at the quarter's own corner: above or below, beside, and diagonally.
constexpr TileVariant ChooseTileVariant(bool hasAbove, bool hasBeside, bool hasDiagonal) {
    if (!hasAbove) return hasBeside ? TileVariant::Top : TileVariant::Outer;
    if (!hasBeside) return TileVariant::Left;
    return hasDiagonal ? TileVariant::Fill : TileVariant::Inner;
}

// The art of one such layer: "board/wall" with "board/wall_outer", "board/wall_top" and so on.
class RuleTile {
public:
    RuleTile() = default;
    static RuleTile Solid(std::string_view name, const BoardSkin& skin = {});
    // Nothing inside.
    static RuleTile Edge(std::string_view name, const BoardSkin& skin = {});
    // Nothing inside nor at the sides: what light from above does to an edge.
    static RuleTile EdgeAbove(std::string_view name, const BoardSkin& skin = {});

    // Empty where nothing is to be drawn.
    const Sprite& SpriteFor(TileVariant variant) const { return _sprites[std::size_t(variant)]; }

private:
    RuleTile(std::string_view name, const BoardSkin& skin, bool hasLeft, bool hasFill);

    std::array<Sprite, 5> _sprites;
};
