/*
 * Loads art files and rasterises them at a requested scale. The constructor only finds the size in
 * art units and keeps the encoded file; Draw() decodes that file anew on each call. It decodes at
 * a multiple of the wanted size, and Averaged() then reduces the result to premultiplied pixels.
 */
#include "engine/draw/Art.h"

#include "engine/core/Log.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <memory>
#include <type_traits>

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Supersampling: the SVG renderer alone leaves visible steps on shallow slopes.
static int Oversampling(glm::vec2 pixels) {
    return std::max(pixels.x, pixels.y) <= 1200 ? 2 : 1;
}

// A box filter that also premultiplies alpha. Much faster with a compile-time constant as `factor`.
template <class Factor>
static Pixels Averaged(const SDL_Surface& from, Factor factor) {
    // Sizes round up, so 5 columns reduced by 2 give 3. The last box then reaches beyond the edge,
    // where the clamped indices below repeat the last row or column.
    Pixels pixels;
    pixels.size = {(from.w + factor - 1) / factor, (from.h + factor - 1) / factor};
    pixels.data.resize(std::size_t(pixels.size.x) * std::size_t(pixels.size.y));
    const unsigned count = factor * factor;
    Pixels::Pixel* to = pixels.data.data();
    for (int top = 0; top < from.h; top += factor)
        for (int left = 0; left < from.w; left += factor, ++to) {
            unsigned sum[4] = {};
            for (int i = 0; i < factor; ++i) {
                const auto* row = static_cast<const std::uint8_t*>(from.pixels) +
                                  std::min(top + i, from.h - 1) * from.pitch;
                for (int j = 0; j < factor; ++j) {
                    const std::uint8_t* pixel = row + 4 * std::min(left + j, from.w - 1);
                    for (int k = 0; k < 3; ++k) sum[k] += pixel[k] * pixel[3];
                    sum[3] += pixel[3];
                }
            }
            // Colours were summed weighted by alpha, hence the extra 255. With a factor of 2, one
            // opaque red pixel among three transparent ones gives (65025 + 510) / 1020 = 64 for
            // red, and (255 + 2) / 4 = 64 for alpha.
            for (int k = 0; k < 3; ++k) (*to)[k] = std::uint8_t((sum[k] + 255 * count / 2) / (255 * count));
            (*to)[3] = std::uint8_t((sum[3] + count / 2) / count);
        }
    return pixels;
}

// Read from the header, as decoding the whole file would delay the first frame.
static glm::vec2 SizeOfPng(const std::string& file) {
    // Width and height are big-endian at bytes 16 to 23. A shorter file leaves both at 0.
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
    // A PNG is decoded at full size and reduced by a whole factor: a scale of 0.4 gives 2, so the
    // result has a scale of 0.5.
    const int factor = isVector ? Oversampling(size * scale) : Shrinking(scale);
    SDL_RWops* const file = SDL_RWFromConstMem(_file.data(), int(_file.size()));
    const int width = std::max(1, int(std::lround(size.x * scale * float(factor))));
    Surface drawn{isVector ? IMG_LoadSizedSVG_RW(file, width, 0) : IMG_Load_RW(file, 1), &SDL_FreeSurface};
    // IMG_Load_RW() has closed its stream already because of the 1 passed to it; the SVG loader
    // leaves that to the caller.
    if (isVector) SDL_RWclose(file);
    // Averaged() relies on four bytes per pixel with alpha last.
    if (drawn && drawn->format->format != SDL_PIXELFORMAT_RGBA32)
        drawn.reset(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!drawn) {
        fault = SDL_GetError();
        return {{1, 1}, {Pixels::Pixel{}}};
    }
    // The width was rounded to whole pixels, so the scale is derived again from the outcome. Art
    // 100 units wide at 0.333 and a factor of 2 is drawn 67 pixels wide, which makes it 0.335.
    scale = float(drawn->w) / float(factor) / size.x;
    if (factor == 1) return Averaged(*drawn, std::integral_constant<int, 1>());
    if (factor == 2) return Averaged(*drawn, std::integral_constant<int, 2>());
    return Averaged(*drawn, factor);
}
