#pragma once

#include "engine/draw/Color.h"

#include <glm/vec2.hpp>

enum class TextAlign { Left, Centre, Right };

// `width` is relative to the font size, at most 0.1.
struct TextOutline {
    Color color{0, 0, 0, 0};
    float width = 0;
};

// A blurred copy behind the letters. Lengths are relative to the font size; y points up.
struct TextShadow {
    Color color{0, 0, 0, 0};
    glm::vec2 offset{0, -0.06f};
    float softness = 0.08f;
};

// How a letter deviates from its place in the line. `offset` is relative to the font size.
struct LetterPose {
    glm::vec2 offset{0};
    float rotation = 0;  // degrees
    float scale = 1;
    float opacity = 1;

    bool operator==(const LetterPose&) const = default;
};
