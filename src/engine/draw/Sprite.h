#pragma once

#include <string>
#include <string_view>

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

class Art;

// 128 units of art are one unit of the world, which is a cell; on a canvas they are 128 units wide.
inline constexpr float ArtUnitsPerWorldUnit = 128;

// A piece of art by its name below assets/art, without ending: "pieces/badge". Cheap to copy; an empty one
// draws nothing. A name without a file is logged once and draws nothing, too.
class Sprite {
public:
    Sprite() = default;
    Sprite(std::string_view name);
    Sprite(const char* name) : Sprite(std::string_view(name)) {}
    Sprite(const std::string& name) : Sprite(std::string_view(name)) {}

    // Empty, without a word in the log, when there is no such file.
    static Sprite TryFind(std::string_view name);

    explicit operator bool() const { return _art != nullptr; }
    const std::string& Name() const;
    // In units of art.
    glm::vec2 Size() const;
    // What keeps its shape when the sprite is sliced: left, top, right, bottom in units of art.
    glm::vec4 Border() const;

    bool operator==(const Sprite&) const = default;

private:
    friend class ArtAtlas;

    Art* _art = nullptr;
};

// How a sprite fills a size that isn't its own.
enum class SpriteFill {
    Stretched,
    Sliced,  // the border keeps its shape, the middle is stretched
    Framed,  // like Sliced, with nothing in the middle
    Tiled,   // repeated from the middle; the border keeps its shape at both ends
};
