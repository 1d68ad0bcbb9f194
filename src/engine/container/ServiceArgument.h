#pragma once

#include "engine/container/Resolver.h"

#include <cstddef>
#include <memory>
#include <type_traits>
#include <utility>

// A placeholder for any service in a constructor call. Converts to whatever the parameter asks for.
class ServiceArgument {
public:
    explicit ServiceArgument(Resolver& from) : _from(from) {}

    template <class T>
    requires std::is_class_v<T>
    operator T&() const { return _from.Get<std::remove_const_t<T>>(); }
    template <class T>
    requires std::is_class_v<T>
    operator T*() const { return _from.Find<std::remove_const_t<T>>(); }
    template <class T>
    operator const std::vector<T*>&() const {
        return _from.All<T>();
    }

private:
    Resolver& _from;
};

// The same for a constructor's only parameter, where it must not select the copy constructor.
template <class Made>
class OnlyServiceArgument {
public:
    explicit OnlyServiceArgument(Resolver& from) : _any(from) {}

    template <class T>
    requires(std::is_class_v<T> && !std::is_same_v<std::remove_const_t<T>, Made>) operator T&() const {
        return _any;
    }
    template <class T>
    requires std::is_class_v<T>
    operator T*() const { return _any; }
    template <class T>
    operator const std::vector<T*>&() const {
        return _any;
    }

private:
    ServiceArgument _any;
};

// Calls a service's constructor with the plain values, followed by as many services as it takes.
template <class T, class... Values>
class ServiceConstructor {
public:
    static T* Call(void* memory, Resolver& from, Values&&... values) {
        static_assert(Services != None, "no constructor takes these plain values and then only services");
        return Call(std::make_index_sequence<Services>(), memory, from, std::forward<Values>(values)...);
    }

private:
    static constexpr std::size_t Max = 24, None = Max + 1;

    template <std::size_t Count, std::size_t>
    using Argument =
        std::conditional_t<sizeof...(Values) + Count == 1, OnlyServiceArgument<T>, ServiceArgument>;

    template <std::size_t... Index>
    static T* Call(std::index_sequence<Index...>, void* memory, Resolver& from, Values&&... values) {
        return std::construct_at(static_cast<T*>(memory), std::forward<Values>(values)...,
                                 Argument<Services, Index>(from)...);
    }
    template <std::size_t... Index>
    static constexpr bool Takes(std::index_sequence<Index...>) {
        return std::is_constructible_v<T, Values..., Argument<sizeof...(Index), Index>...>;
    }
    // The first count that fits, then as many more as do, so that parameters with defaults are filled, too.
    template <std::size_t Number>
    static constexpr std::size_t Count() {
        if constexpr (Number == None)
            return None;
        else if constexpr (!Takes(std::make_index_sequence<Number>()))
            return Count<Number + 1>();
        else if constexpr (Takes(std::make_index_sequence<Number + 1>()))
            return Count<Number + 1>();
        else
            return Number;
    }

    static constexpr std::size_t CountServices() {
        // Aggregates take only plain values. Testing whether they take services crashes clang 16.
        if constexpr (std::is_aggregate_v<T>)
            return 0;
        else
            return Count<0>();
    }

    static constexpr std::size_t Services = CountServices();
};
