#pragma once

#include "engine/draw/Color.h"

#include <glm/vec2.hpp>

enum class TextAlign { Left, Centre, Right };

// An edge around all letters. Its width is a part of the letters' size, at most a tenth.
struct TextOutline {
    Color color{0, 0, 0, 0};
    float width = 0;
};

// A soft copy below the letters; lengths are parts of their size, y goes up.
struct TextShadow {
    Color color{0, 0, 0, 0};
    glm::vec2 offset{0, -0.06f};
    float softness = 0.08f;
};

// How one letter stands apart from its place in the line. The offset is in parts of the letters' size.
struct LetterPose {
    glm::vec2 offset{0};
    float rotation = 0;  // degrees
    float scale = 1;
    float opacity = 1;

    bool operator==(const LetterPose&) const = default;
};
