#pragma once

#include <glm/vec3.hpp>

// How a ball gets into a piece: it hops onto one of its cells and sinks from there to the piece's lower edge.
struct BallFall {
    glm::vec3 cellPosition{0};  // of the ball's object when it lies on the cell, in the world
    glm::vec3 endPosition{0};
    float approachSeconds = 0.1f;
    float fallSeconds = 0.1f;
    float clipLocalY = 0;  // below this height of the piece the ball isn't seen any more
};
