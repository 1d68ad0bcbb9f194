#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <utility>
#include <vector>

// What holds a listener in its event. Dropping it means that the listener's owner is gone, so the listener is
// never called again, not even by a raise that is under way. Unsubscribe() only ends the interest: a raise
// that had begun before still reaches the listener.
class Subscription {
public:
    struct Listener {
        std::uint64_t leftAt = Never;  // for raises that begin later it is no longer there
        bool alive = true;             // may be called at all
    };
    static constexpr std::uint64_t Never = std::numeric_limits<std::uint64_t>::max();
    // How many raises of any event have begun.
    static inline std::atomic<std::uint64_t> raises = 0;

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
        if (_listener && _listener->leftAt == Never) _listener->leftAt = raises;
    }
    // Leaves the listener subscribed for as long as the event lives.
    void KeepForever() { _listener.reset(); }

private:
    void Drop() {
        Unsubscribe();
        if (_listener) _listener->alive = false;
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
                if (old->leftAt == Subscription::Never) next->push_back(old);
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
        const std::uint64_t raise = ++Subscription::raises;
        // Who had left before this raise is no part of its snapshot; who leaves during it still is.
        for (const auto& entry : *snapshot)
            if (entry->alive && entry->leftAt >= raise) entry->handler(args...);
    }

private:
    struct Entry : Subscription::Listener {
        Handler handler;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    std::shared_ptr<const Entries> _entries;
};
