#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/container/ServiceArgument.h"
#include "engine/core/Kept.h"

#include <concepts>
#include <memory>
#include <optional>
#include <stdexcept>
#include <tuple>
#include <utility>
#include <vector>

// One service of a scope: what it answers to, how it is made, and in which phases it takes part.
class Registration {
public:
    struct Kind {
        TypeKey key;
        void* (*cast)(void* service);
    };
    struct Phases {
        IInitializable* initialize = nullptr;
        IPostInitializable* postInitialize = nullptr;
        IRouteHandler* route = nullptr;
        IStartable* start = nullptr;
        IAsyncStartable* startAsync = nullptr;
        ITickable* tick = nullptr;
        IDisposable* dispose = nullptr;
    };

    Registration(TypeKey type, bool isEntryPoint) : type(type), isEntryPoint(isEntryPoint) {}
    virtual ~Registration() = default;

    virtual void Make(Resolver& from) = 0;
    virtual void Free() = 0;

    const TypeKey type;
    const bool isEntryPoint;  // made when the scope is built, not at its first use
    bool isBeingMade = false;
    std::vector<Kind> kinds;
    void* service = nullptr;
    Phases phases;
};

template <class T>
class RegistrationOf : public Registration {
public:
    RegistrationOf() : Registration(KeyOf<T>(), HasPhase) { Answer<T>(); }

    template <class Kind>
    void Answer() {
        static_assert(std::is_convertible_v<T*, Kind*>, "a service answers only to itself and its bases");
        kinds.push_back({KeyOf<Kind>(), [](void* service) -> void* {
                             return static_cast<Kind*>(static_cast<T*>(service));
                         }});
    }

protected:
    void Set(T& made) {
        service = &made;
        phases = {Phase<IInitializable>(made), Phase<IPostInitializable>(made), Phase<IRouteHandler>(made),
                  Phase<IStartable>(made),     Phase<IAsyncStartable>(made),    Phase<ITickable>(made),
                  Phase<IDisposable>(made)};
    }

private:
    static constexpr bool HasPhase =
        std::derived_from<T, IInitializable> || std::derived_from<T, IPostInitializable> ||
        std::derived_from<T, IRouteHandler> || std::derived_from<T, IStartable> ||
        std::derived_from<T, IAsyncStartable> || std::derived_from<T, ITickable>;

    template <class Interface>
    static Interface* Phase(T& made) {
        if constexpr (std::derived_from<T, Interface>) return &made;
        // A function may have made it behind an interface that says nothing of its end.
        else if constexpr (std::is_same_v<Interface, IDisposable> && std::is_polymorphic_v<T>)
            return dynamic_cast<IDisposable*>(&made);
        else
            return nullptr;
    }
};

template <class T, class... Values>
class ConstructedRegistration final : public RegistrationOf<T> {
public:
    explicit ConstructedRegistration(Values... values) : _values(std::move(values)...) {}

    void Make(Resolver& from) override {
        std::apply(
            [&](Values&... values) {
                ServiceConstructor<T, Values...>::Call(_made, from, std::move(values)...);
            },
            _values);
        this->Set(*_made);
    }
    void Free() override { _made.reset(); }

private:
    std::tuple<Values...> _values;
    std::optional<T> _made;
};

// Holder: a std::unique_ptr or std::shared_ptr of the service, or a plain pointer to one that lives
// elsewhere.
template <class T, class Holder, class Function>
class FunctionRegistration final : public RegistrationOf<T> {
public:
    explicit FunctionRegistration(Function function) : _function(std::move(function)) {}

    void Make(Resolver& from) override {
        if constexpr (std::is_pointer_v<Holder>) {
            _made = &_function(from);
            this->Set(*_made);
            this->phases.dispose = nullptr;
        } else {
            _made = _function(from);
            if (!_made) throw std::logic_error("The function made nothing");
            this->Set(*_made);
        }
    }
    void Free() override { _made = {}; }

private:
    Function _function;
    Holder _made{};
};

template <class T>
class ExistingRegistration final : public RegistrationOf<T> {
public:
    explicit ExistingRegistration(T& existing) {
        this->Set(existing);
        this->phases.dispose = nullptr;
        const Kept* kept = nullptr;
        if constexpr (std::derived_from<T, Kept>)
            kept = &existing;
        else if constexpr (std::is_polymorphic_v<T>)
            kept = dynamic_cast<const Kept*>(&existing);
        if (kept) _memory = kept->HoldMemory();
    }

    void Make(Resolver&) override {}
    void Free() override {}

private:
    // Services of the scope refer to the object, so its memory stays as long as theirs.
    std::shared_ptr<void> _memory;
};
