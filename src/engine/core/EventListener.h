#pragma once

#include "engine/core/Event.h"

#include <utility>
#include <vector>

// Base class of event listeners: owns their subscriptions, which end with the object or with StopListening().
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
    // Takes effect immediately, even for a raise in progress.
    void StopListening() { _subscriptions.clear(); }

private:
    std::vector<Subscription> _subscriptions;
};
