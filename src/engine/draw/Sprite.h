#pragma once

#include <string>
#include <string_view>

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

class Art;

// 128 art units are one world unit, which is a cell of the board, or 128 canvas units.
inline constexpr float ArtUnitsPerWorldUnit = 128;

// A handle to art by its path below assets/art, without extension: "pieces/badge". Cheap to copy. A name
// without a file is logged once and yields an empty sprite.
class Sprite {
public:
    Sprite() = default;
    Sprite(std::string_view name);
    Sprite(const char* name) : Sprite(std::string_view(name)) {}
    Sprite(const std::string& name) : Sprite(std::string_view(name)) {}

    // Like the constructor, but logs nothing when there is no such file.
    static Sprite TryFind(std::string_view name);

    explicit operator bool() const { return _art != nullptr; }
    const std::string& Name() const;
    // In art units.
    glm::vec2 Size() const;
    // The border that isn't stretched when the sprite is sliced: left, top, right, bottom in art units.
    glm::vec4 Border() const;

    bool operator==(const Sprite&) const = default;

private:
    friend class ArtAtlas;

    Art* _art = nullptr;
};

// How a sprite fills a size other than its own.
enum class SpriteFill {
    Stretched,
    Sliced,  // the border keeps its shape, the middle is stretched
    Framed,  // like Sliced, with nothing in the middle
    Tiled,   // repeated from the middle; the border keeps its shape at both ends
};
