#pragma once

#include <cstdint>

#include <glm/common.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// RGBA from 0 to 1, not premultiplied. Tweens interpolate it like any vector.
using Color = glm::vec4;

inline constexpr Color White{1, 1, 1, 1};

// `hex` is 0xRRGGBB.
constexpr Color Rgb(std::uint32_t hex, float alpha = 1) {
    return {float(hex >> 16 & 0xFF) / 255, float(hex >> 8 & 0xFF) / 255, float(hex & 0xFF) / 255, alpha};
}

constexpr Color WithAlpha(Color color, float alpha) {
    return {color.r, color.g, color.b, alpha};
}

constexpr Color Mix(Color from, Color to, float share) {
    return from + (to - from) * share;
}
