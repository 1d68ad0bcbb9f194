#pragma once

#include "engine/draw/ArtAtlas.h"
#include "engine/draw/Pixels.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include <glm/vec4.hpp>

// One file of art and the sizes in which it has been drawn.
class Art {
public:
    struct Drawn {
        float scale;  // pixels for a unit of art
        TextureArea area;
    };
    // A size that was asked for and not yet drawn.
    struct Wish {
        float scale;
        std::uint64_t frame;  // when it was last asked for
    };

    Art(std::string name, std::string file, bool isVector);

    // The largest scale in which it is ever drawn.
    float MostScale() const { return isVector ? LargestSide / std::max(size.x, size.y) : 1; }
    // `scale` becomes the exact one of the picture.
    // What went wrong is told in `fault`: it may be drawn beside the game, and the log is the game's.
    Pixels Draw(float& scale, std::string& fault) const;

    const std::string name;
    const bool isVector;
    glm::vec2 size{0};
    glm::vec4 border{0};
    bool isPlain = false;  // one colour all over: any size will do
    std::vector<Drawn> drawn;
    std::vector<Wish> wishes;

private:
    // In pixels. Some phones hold no texture of more than 4096 a side.
    static constexpr float LargestSide = 4000;

    std::string _file;
};
