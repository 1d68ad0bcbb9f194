/*
 * Looks up art in the atlas once and answers questions about it through the pointer, with neutral
 * values for an empty sprite.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/Art.h"
#include "engine/draw/ArtAtlas.h"

Sprite::Sprite(std::string_view name) : _art(name.empty() ? nullptr : ArtAtlas::Get().Find(name)) {}

Sprite Sprite::TryFind(std::string_view name) {
    Sprite sprite;
    sprite._art = ArtAtlas::Get().TryFind(name);
    return sprite;
}

const std::string& Sprite::Name() const {
    // Outlives the call, so that a reference can be returned for an empty sprite too.
    static const std::string none;
    return _art ? _art->name : none;
}

glm::vec2 Sprite::Size() const {
    return _art ? _art->size : glm::vec2(0);
}

glm::vec4 Sprite::Border() const {
    return _art ? _art->border : glm::vec4(0);
}
