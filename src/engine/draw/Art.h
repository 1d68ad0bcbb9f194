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

    // In which scale it is drawn when this one is wanted: a PNG only in its own, a half, a third and so on.
    float ScaleFor(float scale) const {
        return isVector ? std::min(scale, LargestSide / std::max(size.x, size.y))
                        : 1 / float(Shrinking(scale));
    }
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
    static int Shrinking(float scale) { return std::max(1, int(1 / scale + 1e-3f)); }
    // In pixels. Some phones hold no texture of more than 4096 a side.
    static constexpr float LargestSide = 4000;

    std::string _file;
};
