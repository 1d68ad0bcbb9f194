/*
 * Turns distances from an edge or corner into anchors and positions. Positions count upwards, so
 * distances measured downwards are negated: Down(120, size) gives y = -120 from the upper edge.
 */
#include "ui-framework/kit/Kit.h"

UIRect::Settings Kit::Middle(glm::vec2 size, glm::vec2 from) {
    return {.position = from, .size = size};
}
UIRect::Settings Kit::Down(float toMiddle, glm::vec2 size, float aside) {
    return {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .position{aside, -toMiddle}, .size = size};
}
UIRect::Settings Kit::At(glm::vec2 toMiddle, glm::vec2 size) {
    return {.anchorMin{0, 1}, .anchorMax{0, 1}, .position{toMiddle.x, -toMiddle.y}, .size = size};
}
UIRect::Settings Kit::Bottom(float up, glm::vec2 size, float aside) {
    // The pivot is at the lower edge, so the height doesn't affect `up`.
    return {.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .pivot{0.5f, 0}, .position{aside, up}, .size = size};
}
UIRect::Settings Kit::Row(float height) {
    return {.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{0, height}};
}
