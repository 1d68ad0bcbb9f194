/*
 * Loads the sprites for one layer of a shape by adding an ending for each variant to its name. The
 * three factories decide which variants stay empty, and RuleTileRenderer adds no quarters for
 * those.
 */
#include "board-views/tiles/RuleTile.h"

#include <string>

RuleTile::RuleTile(std::string_view name, const BoardSkin& skin, bool hasLeft, bool hasFill) {
    const auto load = [&](TileVariant variant, std::string_view ending) {
        // The variant's value is its index, so `_sprites` needs as many places as TileVariant has
        // values.
        _sprites[std::size_t(variant)] = skin.Find(std::string(name).append(ending));
    };
    load(TileVariant::Outer, "_outer");
    load(TileVariant::Top, "_top");
    load(TileVariant::Inner, "_inner");
    if (hasLeft) load(TileVariant::Left, "_left");
    if (hasFill) load(TileVariant::Fill, "_fill");
}

RuleTile RuleTile::Solid(std::string_view name, const BoardSkin& skin) {
    return {name, skin, true, true};
}

RuleTile RuleTile::Edge(std::string_view name, const BoardSkin& skin) {
    return {name, skin, true, false};
}

RuleTile RuleTile::EdgeAbove(std::string_view name, const BoardSkin& skin) {
    return {name, skin, false, false};
}
