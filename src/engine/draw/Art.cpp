#include "engine/draw/Art.h"

#include "engine/core/Log.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <memory>

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Art is drawn larger and then averaged, since the SVG renderer alone leaves steps in flat edges.
static int Oversampling(glm::vec2 pixels) {
    return std::max(pixels.x, pixels.y) <= 1200 ? 2 : 1;
}

// Each pixel becomes the mean of `factor` squared ones.
static Pixels Averaged(const SDL_Surface& from, int factor) {
    Pixels pixels;
    pixels.size = {(from.w + factor - 1) / factor, (from.h + factor - 1) / factor};
    pixels.data.reserve(std::size_t(pixels.size.x) * std::size_t(pixels.size.y));
    for (int top = 0; top < from.h; top += factor)
        for (int left = 0; left < from.w; left += factor) {
            const int bottom = std::min(top + factor, from.h), right = std::min(left + factor, from.w);
            unsigned sum[4] = {};
            for (int y = top; y < bottom; ++y) {
                const auto* row = static_cast<const std::uint8_t*>(from.pixels) + y * from.pitch;
                for (int x = left; x < right; ++x) {
                    const std::uint8_t* pixel = row + 4 * x;
                    for (int i = 0; i < 3; ++i) sum[i] += pixel[i] * pixel[3];
                    sum[3] += pixel[3];
                }
            }
            const unsigned count = unsigned((bottom - top) * (right - left));
            const auto mean = [&](unsigned total, unsigned parts) {
                return std::uint8_t((total + parts / 2) / parts);
            };
            pixels.data.push_back({mean(sum[0], 255 * count), mean(sum[1], 255 * count),
                                   mean(sum[2], 255 * count), mean(sum[3], count)});
        }
    return pixels;
}

// A PNG begins with its size. Decoding it just for that would keep the player waiting for the first picture.
static glm::vec2 SizeOfPng(const std::string& file) {
    std::uint32_t size[2] = {};
    if (file.size() >= 24) std::memcpy(size, file.data() + 16, sizeof size);
    return {SDL_SwapBE32(size[0]), SDL_SwapBE32(size[1])};
}

Art::Art(std::string artName, std::string file, bool isVector)
    : name(std::move(artName)), isVector(isVector), _file(std::move(file)) {
    if (isVector) {
        const std::size_t box = _file.find("viewBox=\"0 0 ");
        if (box == _file.npos ||
            std::sscanf(_file.c_str() + box, "viewBox=\"0 0 %f %f", &size.x, &size.y) != 2)
            Log::Error("[Art] {} has no viewBox that begins at 0 0", name);
    } else {
        size = SizeOfPng(_file);
    }
}

Pixels Art::Draw(float& scale, std::string& fault) const {
    const int factor = isVector ? Oversampling(size * scale) : std::max(1, int(1 / scale));
    SDL_RWops* const file = SDL_RWFromConstMem(_file.data(), int(_file.size()));
    const int width = std::max(1, int(std::lround(size.x * scale * float(factor))));
    const Surface read{isVector ? IMG_LoadSizedSVG_RW(file, width, 0) : IMG_Load_RW(file, 1),
                       &SDL_FreeSurface};
    if (isVector) SDL_RWclose(file);
    const Surface drawn{read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                        &SDL_FreeSurface};
    if (!drawn) {
        fault = SDL_GetError();
        return {{1, 1}, {Pixels::Pixel{}}};
    }
    scale = float(drawn->w) / float(factor) / size.x;
    return Averaged(*drawn, factor);
}
