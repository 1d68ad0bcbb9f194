/*
 * Looks for sprites in the theme's own folder first, and Find then tries the plain name.
 */
#include "board-views/themes/BoardSkin.h"

#include <fmt/format.h>

Sprite BoardSkin::FindOwn(std::string_view name) const {
    return art.empty() ? Sprite() : Sprite::TryFind(fmt::format("{}/{}", art, name));
}

Sprite BoardSkin::Find(std::string_view name) const {
    const Sprite own = FindOwn(name);
    return own ? own : Sprite(name);
}
