#pragma once

#include <glm/geometric.hpp>
#include <glm/mat2x2.hpp>
#include <glm/vec2.hpp>

// An affine transform: where a shape's local space lies in the space that it is drawn in.
struct Placement {
    glm::mat2 axes{1.0f};
    glm::vec2 origin{0};

    glm::vec2 At(glm::vec2 local) const { return origin + axes * local; }
    Placement Moved(glm::vec2 local) const { return {axes, At(local)}; }
    // The length of a local unit along each axis.
    glm::vec2 Scale() const { return {glm::length(axes[0]), glm::length(axes[1])}; }

    friend Placement operator*(const Placement& outer, const Placement& inner) {
        return {outer.axes * inner.axes, outer.At(inner.origin)};
    }
    bool operator==(const Placement&) const = default;
};
