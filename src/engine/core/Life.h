#pragma once

#include <concepts>
#include <memory>

// Expires when the object is destroyed, which may be before its memory is freed.
using Life = std::weak_ptr<const void>;

// An object whose lifetime can be observed.
template <class T>
concept Living = requires(const T& object) {
    { object.GetLife() } -> std::convertible_to<Life>;
};
