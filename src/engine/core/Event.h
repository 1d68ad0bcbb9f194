#pragma once

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <utility>
#include <vector>

// Owns a listener's registration: once destroyed, the listener is never called again, not even by a raise in
// progress. After Unsubscribe(), a raise that has already begun still reaches it.
class Subscription {
public:
    struct Listener {
        std::uint64_t leftAt = Never;  // skipped by raises that begin later
        bool alive = true;             // false once the subscription is destroyed
    };
    static constexpr std::uint64_t Never = std::numeric_limits<std::uint64_t>::max();
    // Counts the raises of all events.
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
    // Keeps the listener subscribed for the lifetime of the event.
    void KeepForever() { _listener.reset(); }

private:
    void Drop() {
        Unsubscribe();
        if (_listener) _listener->alive = false;
        _listener.reset();
    }

    std::shared_ptr<Listener> _listener;
};

// Calls its listeners synchronously, in the order of subscription; exceptions reach the caller. Each raise
// works on a snapshot, so listeners may subscribe, raise the event again or destroy its owner.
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
        // Listeners that unsubscribe during the raise are still called, earlier ones are not.
        for (const auto& entry : *snapshot)
            if (entry->alive && entry->leftAt >= raise) entry->handler(args...);
    }

    int SubscriberCount() const {
        const auto isSubscribed = [](const auto& entry) { return entry->leftAt == Subscription::Never; };
        return _entries ? int(std::ranges::count_if(*_entries, isSubscribed)) : 0;
    }

private:
    struct Entry : Subscription::Listener {
        Handler handler;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    std::shared_ptr<const Entries> _entries;
};
