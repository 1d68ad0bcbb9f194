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

// What a registration answers to besides its own type.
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

// Takes the services of a scope that is being built. The order here is the order of lists and phases.
class ContainerBuilder {
public:
    explicit ContainerBuilder(class Scope& scope) : _scope(scope) {}

    // A service that the scope makes at its first use: from these plain values, then from other services. Its
    // constructor takes those as T&, as T* where one may be missing, and as const std::vector<T*>& for all of
    // a kind.
    template <class T, class... Values>
    Registered<T> Add(Values&&... values);
    // A service that a function makes at its first use, as a std::unique_ptr or std::shared_ptr:
    // AddMade([](Resolver& from) { … }). One that it returns as a reference lives elsewhere.
    template <class Function>
    auto AddMade(Function function);
    // An object that lives elsewhere. It takes part in the phases, but is never disposed.
    template <class T>
    Registered<T> AddExisting(T& object);

    // Whether somebody has registered this kind already, here or in a scope above.
    template <class T>
    bool Has() const {
        return HasKind(KeyOf<T>());
    }

    // Runs once all is registered, before the entry points are initialised.
    void OnBuilt(std::function<void(Resolver&)> callback);

private:
    template <class T>
    Registration& Enter();
    Registration& EnterType(TypeKey type);
    bool HasKind(TypeKey kind) const;

    Scope& _scope;
};

// The services of one part of the game, which live and end together. Every service can ask for its own scope
// as Scope& or Resolver&, and for the Router.
class Scope final : public Resolver, public std::enable_shared_from_this<Scope> {
public:
    struct End {
        std::weak_ptr<Scope> scope;
        void operator()(Scope*) const {
            if (const auto alive = scope.lock()) alive->Dispose();
        }
    };
    // Disposes the scope, unless it has ended with its parent. Its memory stays until the last task of its
    // services has ended.
    using Owner = std::unique_ptr<Scope, End>;
    using Install = std::function<void(ContainerBuilder&)>;

    // Registers, runs the build callbacks, then initialises the entry points. What throws there is passed on
    // once all that was made is disposed again. The name is for errors.
    static Owner Build(std::string name, Scope* parent, const Install& install);

    explicit Scope(std::string name, std::shared_ptr<Scope> parent);
    ~Scope();

    // Ends the scopes below, the routes and the asynchronous starts, then disposes what this scope made.
    void Dispose();

    // For the frame loop: starts the entry points of new scopes; ticks those that have started.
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
    std::shared_ptr<Scope> _self;  // until it is disposed
    std::shared_ptr<Scope> _parent;
    std::vector<Scope*> _children;
    std::deque<Registration> _registrations;
    std::unordered_map<TypeKey, std::vector<Registration*>> _byKind;
    std::unordered_map<TypeKey, std::shared_ptr<const void>> _lists;
    std::vector<std::function<void(Resolver&)>> _buildCallbacks;
    std::vector<Registration*> _made;  // in this order
    Routes _routes;
    CancellationSource _ending;
    bool _hasStarted = false;
    bool _isDisposed = false;
};

#include "engine/container/ContainerBuilder.inl"
