#pragma once

#include "engine/core/Event.h"
#include "engine/core/Guard.h"
#include "engine/core/Task.h"
#include "engine/core/TypeKey.h"

#include <functional>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

// Process-wide message bus that delivers commands to all handlers of their type. A handler's exception is
// logged and doesn't affect the others.
class Router {
public:
    static Router& Get();

    // Handlers are called synchronously; asynchronous ones aren't awaited.
    template <class Command>
    void Publish(const Command& command) {
        const auto found = _routes.find(KeyOf<Command>());
        if (found == _routes.end()) return;
        const auto route = std::static_pointer_cast<Event<const Command&>>(found->second);
        (*route)(command);
    }

    template <class Command>
    [[nodiscard]] Subscription Subscribe(std::function<void(const Command&)> handler) {
        auto& route = _routes[KeyOf<Command>()];
        if (!route) route = std::make_shared<Event<const Command&>>();
        return std::static_pointer_cast<Event<const Command&>>(route)->Subscribe(
            [handler = std::move(handler)](const Command& command) {
                Guarded(TypeName<Command>(), [&] { handler(command); });
            });
    }

private:
    std::unordered_map<TypeKey, std::shared_ptr<void>> _routes;
};

// The routes of one scope. When an owner maps a command again, the new handler replaces the earlier one.
class Routes {
public:
    explicit Routes(Router& router) : _router(router) {}

    template <class Owner, class Command>
    void Map(Owner* owner, Task<> (Owner::*handler)(Command)) {
        _subscriptions[{owner, KeyOf<Command>()}] = _router.Subscribe<Command>(
            [owner, handler](const Command& command) { (owner->*handler)(command).Forget(); });
    }
    template <class Owner, class Command>
    void Map(Owner* owner, void (Owner::*handler)(const Command&)) {
        _subscriptions[{owner, KeyOf<Command>()}] = _router.Subscribe<Command>(
            [owner, handler](const Command& command) { (owner->*handler)(command); });
    }
    void Clear() { _subscriptions.clear(); }

private:
    Router& _router;
    std::map<std::pair<const void*, TypeKey>, Subscription> _subscriptions;
};
