#pragma once

#include "engine/container/Registration.h"
#include "engine/container/Resolver.h"
#include "engine/container/Router.h"
#include "engine/core/Kept.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

// Lets a registered service be resolved as its base classes, too.
template <class T>
class Registered {
public:
    explicit Registered(Registration& registration) : _registration(registration) {}

    template <class... Kinds>
    Registered& As() {
        static_assert((std::is_convertible_v<T*, Kinds*> && ...), "a service answers only to its bases");
        (_registration.Answer(KeyOf<Kinds>(), &Cast<Kinds>), ...);
        return *this;
    }

private:
    template <class Kind>
    static void* Cast(void* service) {
        return static_cast<Kind*>(static_cast<T*>(service));
    }

    Registration& _registration;
};

// Registers the services of a new scope. Their order is also that of lists and life-cycle phases.
class ContainerBuilder {
public:
    explicit ContainerBuilder(class Scope& scope) : _scope(scope) {}

    // Lazily constructs a service from these values, followed by other services: T& if required, T* if
    // optional, and const std::vector<T*>& for all services of a type.
    template <class T, class... Values>
    Registered<T> Add(Values&&... values);
    // Lazily creates a service with a factory, AddMade([](Resolver& from) { … }), that returns a
    // std::unique_ptr or std::shared_ptr. A service returned by reference isn't owned by the scope.
    template <class Function>
    auto AddMade(Function function);
    // Registers an object that the scope doesn't own. It takes part in the phases, but is never disposed.
    template <class T>
    Registered<T> AddExisting(T& object);

    // Whether this type is already registered, here or in a parent scope.
    template <class T>
    bool Has() const {
        return HasKind(KeyOf<T>());
    }

    // Called after all registrations, before the entry points are initialised.
    void OnBuilt(std::function<void(Resolver&)> callback);

private:
    template <class T>
    Registration& Enter();
    Registration& EnterType(TypeKey type);
    bool HasKind(TypeKey kind) const;

    Scope& _scope;
};

// A dependency container for one part of the game, whose services share one lifetime. They can also inject
// their own Scope& or Resolver&, and the Router&.
class Scope final : public Resolver, public std::enable_shared_from_this<Scope> {
public:
    struct End {
        std::weak_ptr<Scope> scope;
        void operator()(Scope*) const {
            if (const auto alive = scope.lock()) alive->Dispose();
        }
    };
    // Disposes the scope, unless its parent already has. Memory is freed after the last task of a service.
    using Owner = std::unique_ptr<Scope, End>;
    using Install = std::function<void(ContainerBuilder&)>;

    // Registers the services, runs the build callbacks, then initialises the entry points. If any of this
    // throws, everything created so far is disposed. The name appears in error messages.
    static Owner Build(std::string name, Scope* parent, const Install& install);

    explicit Scope(std::string name, std::shared_ptr<Scope> parent);
    ~Scope();

    // Disposes the child scopes, cancels routes and asynchronous starts, then disposes the services.
    void Dispose();

    // For the frame loop: start the entry points of new scopes, and tick those that have started.
    static void StartNew();
    static void TickAll();

private:
    friend class ContainerBuilder;

    void* FindService(TypeKey kind) override;
    const void* FindList(TypeKey kind, ListMaker make, bool alsoInParents) override;
    std::string Name() const override { return _name; }

    void IndexKinds();
    void InitializeEntryPoints();
    void Start();
    void Tick();
    Registration& Use(Registration& registration);

    std::string _name;
    std::shared_ptr<Scope> _self;  // keeps the scope alive until it is disposed
    std::shared_ptr<Scope> _parent;
    std::vector<Scope*> _children;
    std::deque<Registration> _registrations;
    std::unordered_map<TypeKey, std::vector<Registration*>> _byKind;
    std::unordered_map<TypeKey, std::shared_ptr<const void>> _lists;
    std::vector<std::function<void(Resolver&)>> _buildCallbacks;
    std::vector<Registration*> _made;  // in order of creation
    Routes _routes;
    CancellationSource _ending;
    bool _hasStarted = false;
    bool _isDisposed = false;
};

#include "engine/container/ContainerBuilder.inl"
