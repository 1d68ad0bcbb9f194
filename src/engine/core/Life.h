#pragma once

#include <concepts>
#include <memory>

// Expires when an object is destroyed, which may be before its memory goes.
using Life = std::weak_ptr<const void>;

// An object whose end others can watch.
template <class T>
concept Living = requires(const T& object) {
    { object.GetLife() } -> std::convertible_to<Life>;
};
