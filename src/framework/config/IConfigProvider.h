#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <type_traits>

// Return type of a configuration value: numbers, booleans and strings by value, records as shared immutable
// objects that can be null.
template <class T>
using ConfigOf =
    std::conditional_t<std::is_class_v<T> && !std::same_as<T, std::string>, std::shared_ptr<const T>, T>;

// One configuration value. Don't cache it: it can change while the game runs.
template <class T>
class IConfigProvider {
public:
    virtual ~IConfigProvider() = default;

    virtual ConfigOf<T> GetConfig() = 0;
};
