#pragma once

#include "engine/draw/ArtAtlas.h"
#include "engine/draw/Pixels.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include <glm/vec4.hpp>

// An art file and its rasterised versions.
class Art {
public:
    struct Drawn {
        float scale;  // pixels per art unit
        TextureArea area;
    };
    // A requested scale that isn't drawn yet.
    struct Request {
        float scale;
        std::uint64_t frame;  // of the last request
    };

    Art(std::string name, std::string file, bool isVector);

    // The scale that is drawn when `scale` is requested: vector art is limited by the largest texture size, a
    // PNG is only reduced by whole factors.
    float ScaleFor(float scale) const {
        return isVector ? std::min(scale, LargestSide / std::max(size.x, size.y))
                        : 1 / float(Shrinking(scale));
    }
    // Sets `scale` to the exact scale of the result. Errors go to `fault`, since this may run on a worker
    // thread and the log isn't thread-safe.
    Pixels Draw(float& scale, std::string& fault) const;

    const std::string name;
    const bool isVector;
    glm::vec2 size{0};
    glm::vec4 border{0};
    bool isPlain = false;  // a single colour, so any scale will do
    std::vector<Drawn> drawn;
    std::vector<Request> requests;

private:
    static int Shrinking(float scale) { return std::max(1, int(1 / scale + 1e-3f)); }
    // In pixels. Some phones support no texture above 4096 a side.
    static constexpr float LargestSide = 4000;

    std::string _file;
};
