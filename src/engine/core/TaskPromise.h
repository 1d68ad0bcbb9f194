#pragma once

// The coroutine machinery behind Task. Included by Task.h.

#include "engine/core/Task.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

// The common base of all coroutine promises. A finished coroutine frees its frame and its owner's memory
// before any task that awaits it resumes.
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
    // Derived promises add no members, so this handle is valid for them, too.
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

// For free and static functions. Member coroutines, below, also keep their owner's memory alive.
template <class T, class... Args>
struct std::coroutine_traits<Task<T>, Args...> {
    static_assert((!std::is_reference_v<Args> && ...), "coroutine parameters go by value");
    using promise_type = TaskPromiseOf<T>;
};

template <class Me>
constexpr bool MayOwnCoroutines() {
    // Rejects lambdas, which would be destroyed before their coroutine. Inside its own body a lambda is
    // incomplete.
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
