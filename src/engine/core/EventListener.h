#pragma once

#include "engine/core/Event.h"

#include <utility>
#include <vector>

// A base for who listens to events until it ends, or until it has heard enough.
class EventListener {
protected:
    template <class... Args, class Me>
    void Listen(Event<Args...>& event, void (Me::*handler)(Args...)) {
        _subscriptions.push_back(event.Subscribe(static_cast<Me*>(this), handler));
    }
    template <class... Args, class Handler>
    void Listen(Event<Args...>& event, Handler handler) {
        _subscriptions.push_back(event.Subscribe(std::move(handler)));
    }
    // Nobody reaches it from now on, not even a raise that is under way.
    void StopListening() { _subscriptions.clear(); }

private:
    std::vector<Subscription> _subscriptions;
};
