#include "board-views/tiles/RuleTile.h"

#include <string>

RuleTile::RuleTile(std::string_view name, bool hasLeft, bool hasFill) {
    const auto load = [&](TileVariant variant, std::string_view ending) {
        _sprites[std::size_t(variant)] = Sprite(std::string(name).append(ending));
    };
    load(TileVariant::Outer, "_outer");
    load(TileVariant::Top, "_top");
    load(TileVariant::Inner, "_inner");
    if (hasLeft) load(TileVariant::Left, "_left");
    if (hasFill) load(TileVariant::Fill, "_fill");
}

RuleTile RuleTile::Solid(std::string_view name) {
    return {name, true, true};
}

RuleTile RuleTile::Edge(std::string_view name) {
    return {name, true, false};
}

RuleTile RuleTile::EdgeAbove(std::string_view name) {
    return {name, false, false};
}
