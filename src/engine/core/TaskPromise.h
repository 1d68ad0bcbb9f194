#pragma once

// How the compiler turns functions that return a Task into coroutines. Included by Task.h.

#include "engine/core/Task.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

// What all coroutines have in common. A finished one frees its frame, lets go of its owner's memory, and then
// wakes those who wait for it.
class TaskPromise {
public:
    struct End {
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> coroutine) const noexcept {
            coroutine.promise().Finish();
        }
        void await_resume() const noexcept {}
    };

    TaskPromise(const TaskPromise&) = delete;
    TaskPromise& operator=(const TaskPromise&) = delete;

    std::suspend_never initial_suspend() const noexcept { return {}; }
    End final_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { _error = std::current_exception(); }

protected:
    TaskPromise(std::coroutine_handle<> coroutine, std::shared_ptr<TaskOutcome> outcome);
    ~TaskPromise();

    void HoldOwner(const Kept& owner, const std::type_info& type);

    std::shared_ptr<TaskOutcome> _outcome;

private:
    friend class Scheduler;
    void Finish() noexcept;

    std::coroutine_handle<> _coroutine;
    std::shared_ptr<void> _owner;
    std::exception_ptr _error;
    TaskPromise* _older = nullptr;
    TaskPromise* _newer = nullptr;
};

template <class T>
class TaskPromiseOf : public TaskPromise {
public:
    // Promises that derive from this one add no members, so the handle's address holds for them, too.
    TaskPromiseOf()
        : TaskPromise(std::coroutine_handle<TaskPromiseOf>::from_promise(*this),
                      std::make_shared<TaskResult<T>>()) {}

    Task<T> get_return_object() { return Task<T>(Result()); }
    template <class Value = T>
    void return_value(Value&& value) {
        Result()->value.emplace(std::forward<Value>(value));
    }

private:
    std::shared_ptr<TaskResult<T>> Result() { return std::static_pointer_cast<TaskResult<T>>(_outcome); }
};

template <>
class TaskPromiseOf<void> : public TaskPromise {
public:
    TaskPromiseOf()
        : TaskPromise(std::coroutine_handle<TaskPromiseOf>::from_promise(*this),
                      std::make_shared<TaskResult<void>>()) {}

    Task<> get_return_object() { return Task<>(std::static_pointer_cast<TaskResult<void>>(_outcome)); }
    void return_void() const noexcept {}
};

// What makes a function that returns a Task a coroutine. A member coroutine holds its owner's memory.
template <class T, class... Args>
struct std::coroutine_traits<Task<T>, Args...> {
    static_assert((!std::is_reference_v<Args> && ...), "coroutine parameters go by value");
    using promise_type = TaskPromiseOf<T>;
};

template <class Me>
constexpr bool MayOwnCoroutines() {
    // A lambda is incomplete inside its own body. It would die before its coroutine.
    if constexpr (requires { sizeof(Me); })
        return std::is_base_of_v<Kept, Me>;
    else
        return false;
}

template <class T, class Me, class... Args>
struct std::coroutine_traits<Task<T>, Me&, Args...> {
    static_assert(MayOwnCoroutines<Me>(),
                  "a class with member coroutines derives from Kept; no coroutine lambdas");
    static_assert((!std::is_reference_v<Args> && ...), "coroutine parameters go by value");
    struct promise_type : TaskPromiseOf<T> {
        promise_type(Me& me, Args&...) { this->HoldOwner(me, typeid(me)); }
    };
};
