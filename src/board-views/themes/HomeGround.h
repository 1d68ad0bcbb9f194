#pragma once

#include "engine/ui/UIRect.h"

// The home screen's terrace ends at a line on which its background, the garden and all in front of it agree.
// On short screens it lies lower.
namespace HomeGround {

constexpr glm::vec2 Line{0.5f, 0.267f};
constexpr float Above = 265;

// For something that stands in the garden.
inline UIRect::Settings Stand(glm::vec2 size, float up, float aside = 0) {
    return {.anchorMin = Line, .anchorMax = Line, .position{aside, Above + up}, .size = size};
}

// For the background; its pictures have their terrace's edge at the same height.
inline UIRect::Settings Background() {
    constexpr float EdgeInPicture = 890.0f / 2340;
    return {.anchorMin = Line, .anchorMax = Line, .pivot{0.5f, EdgeInPicture}, .position{0, Above}};
}

}  // namespace HomeGround
