#pragma once

#include "engine/core/Life.h"
#include "engine/core/TypeName.h"

#include <concepts>
#include <stdexcept>
#include <string>

class Component;

// For components that are known only by one of their interfaces.
Life LifeOf(const Component* component);

// A weak handle to a scene object, a component or an interface of one. It reads as empty when it was never
// set or its object is destroyed; using an empty one throws.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& object) : _object(&object), _life(LifeOfTarget(object)) {}
    Ref(T* object) {
        if (object) *this = Ref(*object);
    }
    template <class Derived>
    requires(!std::same_as<Derived, T> && std::convertible_to<Derived*, T*>) Ref(Derived& object)
        : _object(&object), _life(LifeOfTarget(object)) {}
    template <class Derived>
    requires(!std::same_as<Derived, T> && std::convertible_to<Derived*, T*>) Ref(const Ref<Derived>& other)
        : _object(other._object), _life(other._life) {}

    // Null when it is empty.
    T* Get() const { return _life.expired() ? nullptr : _object; }
    explicit operator bool() const { return !_life.expired(); }

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (_life.expired())
            throw std::logic_error("A null reference to " + std::string(TypeName<T>()) + " was used");
        return *_object;
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class>
    friend class Ref;

    template <class Target>
    static Life LifeOfTarget(const Target& target) {
        if constexpr (Living<Target>)
            return target.GetLife();
        else
            return LifeOf(dynamic_cast<const Component*>(&target));
    }

    T* _object = nullptr;
    Life _life;
};
