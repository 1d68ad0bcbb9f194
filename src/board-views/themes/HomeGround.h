#pragma once

#include "engine/ui/UIRect.h"

// The edge of the home screen's terrace, which its background, the garden and everything in front of it
// share. It lies lower on short screens.
namespace HomeGround {

constexpr glm::vec2 Line{0.5f, 0.267f};
constexpr float Above = 265;

// For something that stands in the garden.
inline UIRect::Settings Stand(glm::vec2 size, float up, float aside = 0) {
    return {.anchorMin = Line, .anchorMax = Line, .position{aside, Above + up}, .size = size};
}

// For the background; in all its pictures the terrace's edge is at the same height.
inline UIRect::Settings Background() {
    constexpr float EdgeInPicture = 890.0f / 2340;
    return {.anchorMin = Line, .anchorMax = Line, .pivot{0.5f, EdgeInPicture}, .position{0, Above}};
}

}  // namespace HomeGround
