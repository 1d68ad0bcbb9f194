#pragma once

#include "board-views/themes/BoardSkin.h"

#include <array>
#include <string_view>

// The variants of a quarter cell within a shape, drawn for the upper left quarter and mirrored for the
// others. Their order is the drawing order: inner corners reach into their neighbours, so they come last.
enum class TileVariant { Outer, Top, Left, Fill, Inner };

// The arguments are the neighbours at the quarter's own corner; `hasAbove` means below for lower quarters.
constexpr TileVariant ChooseTileVariant(bool hasAbove, bool hasBeside, bool hasDiagonal) {
    if (!hasAbove) return hasBeside ? TileVariant::Top : TileVariant::Outer;
    if (!hasBeside) return TileVariant::Left;
    return hasDiagonal ? TileVariant::Fill : TileVariant::Inner;
}

// The sprites of one layer of a shape: "board/wall" has "board/wall_outer", "board/wall_top" and so on.
class RuleTile {
public:
    RuleTile() = default;
    static RuleTile Solid(std::string_view name, const BoardSkin& skin = {});
    // Without a fill.
    static RuleTile Edge(std::string_view name, const BoardSkin& skin = {});
    // Without a fill and without vertical edges, for light from above.
    static RuleTile EdgeAbove(std::string_view name, const BoardSkin& skin = {});

    // Empty for variants that aren't drawn.
    const Sprite& SpriteFor(TileVariant variant) const { return _sprites[std::size_t(variant)]; }

private:
    RuleTile(std::string_view name, const BoardSkin& skin, bool hasLeft, bool hasFill);

    std::array<Sprite, 5> _sprites;
};
