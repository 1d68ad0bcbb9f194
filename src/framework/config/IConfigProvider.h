#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <type_traits>

// A configuration value as it is handed out: numbers, truth values and texts themselves, a record shared and
// never changed. A record can be absent.
template <class T>
using ConfigOf =
    std::conditional_t<std::is_class_v<T> && !std::same_as<T, std::string>, std::shared_ptr<const T>, T>;

// One configuration value. Ask again at every use: it may have changed since.
template <class T>
class IConfigProvider {
public:
    virtual ~IConfigProvider() = default;

    virtual ConfigOf<T> GetConfig() = 0;
};
