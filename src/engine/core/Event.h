#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

// What holds a listener in its event. Dropping it means that the listener's owner is gone, so the listener is
// never called again, not even by a raise that is under way. Unsubscribe() only ends the interest: a raise
// that had begun before still reaches the listener.
class Subscription {
public:
    struct Listener {
        bool listed = true;  // still wanted by raises to come
        bool alive = true;   // may be called at all
    };

    Subscription() = default;
    explicit Subscription(std::shared_ptr<Listener> listener) : _listener(std::move(listener)) {}
    Subscription(Subscription&&) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept {
        if (this != &other) {
            Drop();
            _listener = std::move(other._listener);
        }
        return *this;
    }
    ~Subscription() { Drop(); }

    void Unsubscribe() {
        if (_listener) _listener->listed = false;
    }
    // Leaves the listener subscribed for as long as the event lives.
    void KeepForever() { _listener.reset(); }

private:
    void Drop() {
        if (_listener) _listener->listed = _listener->alive = false;
        _listener.reset();
    }

    std::shared_ptr<Listener> _listener;
};

// Calls its listeners at once, in the order of subscription, over a snapshot taken when the raise begins: who
// subscribes during a raise is first heard by the next one. Raising inside a raise is everyday life, and a
// listener may destroy the event's owner. What a listener throws reaches whoever raised the event.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    [[nodiscard]] Subscription Subscribe(Handler handler) {
        auto entry = std::make_shared<Entry>();
        entry->handler = std::move(handler);
        auto next = std::make_shared<Entries>();
        if (_entries) {
            for (const auto& old : *_entries)
                if (old->listed) next->push_back(old);
        }
        next->push_back(entry);
        _entries = std::move(next);
        return Subscription(std::move(entry));
    }

    template <class Owner>
    [[nodiscard]] Subscription Subscribe(Owner* owner, void (Owner::*method)(Args...)) {
        return Subscribe([owner, method](Args... args) { (owner->*method)(std::forward<Args>(args)...); });
    }

    void operator()(Args... args) const {
        const std::shared_ptr<const Entries> snapshot = _entries;
        if (!snapshot) return;
        // Who had left before this raise is no part of its snapshot; who leaves during it still is.
        if (snapshot->size() == 1) {
            const Entry& only = *snapshot->front();
            if (only.listed && only.alive) only.handler(args...);
            return;
        }
        std::vector<const Entry*> listening;
        listening.reserve(snapshot->size());
        for (const auto& entry : *snapshot)
            if (entry->listed) listening.push_back(entry.get());
        for (const Entry* entry : listening)
            if (entry->alive) entry->handler(args...);
    }

private:
    struct Entry : Subscription::Listener {
        Handler handler;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    std::shared_ptr<const Entries> _entries;
};
