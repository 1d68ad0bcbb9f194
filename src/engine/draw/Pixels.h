#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include <glm/vec2.hpp>

// A bitmap in memory: rows from top to bottom, colours premultiplied by alpha.
struct Pixels {
    using Pixel = std::array<std::uint8_t, 4>;

    glm::ivec2 size{0};
    std::vector<Pixel> data;

    const Pixel& At(int x, int y) const {
        return data[std::size_t(y) * std::size_t(size.x) + std::size_t(x)];
    }
    bool IsPlain() const {
        for (const Pixel& pixel : data)
            if (pixel != data.front()) return false;
        return true;
    }
};
