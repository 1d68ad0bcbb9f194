#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Wait.h"

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

template <class T = void>
class Task;

// How a task or completion ended, and who waits for it.
class TaskOutcome {
public:
    TaskOutcome() = default;
    TaskOutcome(const TaskOutcome&) = delete;
    TaskOutcome& operator=(const TaskOutcome&) = delete;
    ~TaskOutcome();

    bool IsOver() const { return _ending != Ending::None; }
    bool IsCancelled() const { return _ending == Ending::Cancelled; }
    bool IsFailed() const { return _ending == Ending::Failed; }
    // Throws unless it succeeded.
    void Check();

    // Ends it, unless it is over, and wakes those who wait; urgent ones go on before all others.
    bool Succeed(bool urgent = false);
    bool Fail(std::exception_ptr error, bool urgent = false);

    WaitLink waiting;
    const std::type_info* owner = nullptr;  // whose name the log shows

private:
    enum class Ending : std::uint8_t { None, Success, Failed, Cancelled };

    Ending _ending = Ending::None;
    bool _isErrorSeen = false;
    std::exception_ptr _error;
};

template <class T>
struct TaskResult : TaskOutcome {
    std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskOutcome {};

// Waits for the end of a task and throws what it threw.
class OutcomeWait : public Wait {
public:
    explicit OutcomeWait(std::shared_ptr<TaskOutcome> outcome, CancellationToken token = {})
        : Wait(std::move(token)), _outcome(std::move(outcome)) {}

    void await_resume() {
        Wait::await_resume();
        _outcome->Check();
    }

protected:
    std::shared_ptr<TaskOutcome> _outcome;

private:
    bool IsOver() override { return _outcome->IsOver(); }
    WaitLink& Ring() override { return _outcome->waiting; }
};

// Gives the task's value, too: moved out when nobody else holds the task, else copied.
template <class T>
class TaskWait final : public OutcomeWait {
public:
    using OutcomeWait::OutcomeWait;

    T await_resume() {
        OutcomeWait::await_resume();
        if constexpr (!std::is_void_v<T>) {
            T& value = *static_cast<TaskResult<T>&>(*_outcome).value;
            if constexpr (std::copy_constructible<T>)
                if (_outcome.use_count() > 1) return value;
            return std::move(value);
        }
    }
};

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

    Task<> get_return_object();
    void return_void() const noexcept {}
};

// A coroutine on the frame loop. It starts inside the caller and runs until its first real wait; from there
// on it lives by itself, whether or not somebody holds this handle. Several may await one task.
template <class T>
class [[nodiscard]] Task {
public:
    // One that is over already: for an operation that had nothing to wait for.
    Task() requires std::is_void_v<T> : Task(std::make_shared<TaskResult<T>>()) { _result->Succeed(); }
    template <class Value>
    requires(!std::is_void_v<T> && std::convertible_to<Value, T>) Task(Value&& value)
        : Task(std::make_shared<TaskResult<T>>()) {
        _result->value.emplace(std::forward<Value>(value));
        _result->Succeed();
    }

    bool IsOver() const { return _result->IsOver(); }
    bool IsCancelled() const { return _result->IsCancelled(); }
    bool IsFailed() const { return _result->IsFailed(); }

    // `co_await task`, or `co_await task.Wait(token)` to stop waiting when the token is cancelled; the task
    // itself goes on then.
    TaskWait<T> Wait(CancellationToken token = {}) const& { return TaskWait<T>(_result, std::move(token)); }
    TaskWait<T> Wait(CancellationToken token = {}) && {
        return TaskWait<T>(std::move(_result), std::move(token));
    }
    TaskWait<T> operator co_await() const& { return Wait(); }
    TaskWait<T> operator co_await() && { return std::move(*this).Wait(); }

    // For a task that nobody awaits. Its failure is logged, as is every one that nobody has seen.
    void Forget() const {}

private:
    friend class TaskPromiseOf<T>;
    template <class>
    friend class Completion;
    friend struct AnyTask;
    explicit Task(std::shared_ptr<TaskResult<T>> result) : _result(std::move(result)) {}

    std::shared_ptr<TaskResult<T>> _result;
};

inline Task<> TaskPromiseOf<void>::get_return_object() {
    return Task<>(std::static_pointer_cast<TaskResult<void>>(_outcome));
}

// A task that code completes by hand, such as the answer of a player or of a service. The first completion
// wins, later ones are ignored. Copies are handles of the same one. Waiting tasks go on in the same frame,
// after the completer has returned.
template <class T = void>
class Completion {
public:
    Completion() : _result(std::make_shared<TaskResult<T>>()) {}

    // Each tells whether it was the first.
    template <class... Value>
    bool Complete(Value&&... value) const {
        if (_result->IsOver()) return false;
        if constexpr (!std::is_void_v<T>)
            _result->value.emplace(std::forward<Value>(value)...);
        else
            static_assert(sizeof...(Value) == 0, "a completion without a value");
        return _result->Succeed();
    }
    bool Fail(std::exception_ptr error) const { return _result->Fail(std::move(error)); }
    bool Cancel() const { return _result->Fail(std::make_exception_ptr(Cancelled{})); }

    bool IsOver() const { return _result->IsOver(); }

    operator Task<T>() const { return Task<T>(_result); }
    TaskWait<T> Wait(CancellationToken token = {}) const { return TaskWait<T>(_result, std::move(token)); }
    TaskWait<T> operator co_await() const { return Wait(); }

private:
    std::shared_ptr<TaskResult<T>> _result;
};

// Waits until the next frame, never less.
class NextFrame final : public Wait {
public:
    explicit NextFrame(CancellationToken token = {});

private:
    bool IsOver() override;

    std::uint64_t _asked;
};

// Waits for game time, which the time scale rules. No time is no wait.
class Seconds final : public Wait {
public:
    explicit Seconds(double seconds, CancellationToken token = {});

private:
    bool IsOver() override;

    double _end;
};

class UnscaledSeconds final : public Wait {
public:
    explicit UnscaledSeconds(double seconds, CancellationToken token = {});

private:
    bool IsOver() override;

    double _end;
};

// Waits until the test is true; it is asked at once and then every frame.
template <std::predicate Test>
class Until final : public Wait {
public:
    explicit Until(Test test, CancellationToken token = {})
        : Wait(std::move(token)), _test(std::move(test)) {}

private:
    bool IsOver() override { return _test(); }

    Test _test;
};

// Any task, for those who care only about its end.
struct AnyTask {
    template <class T>
    AnyTask(const Task<T>& task) : outcome(task._result) {}

    std::shared_ptr<TaskOutcome> outcome;
};

// Waits until all have ended; then the first failure, if there was one, goes on to who awaits this.
Task<> All(std::vector<AnyTask> tasks);
template <class... T>
Task<> All(const Task<T>&... tasks) {
    return All(std::vector<AnyTask>{tasks...});
}

// What makes a function that returns a Task a coroutine. A member coroutine holds its owner's memory.
template <class T, class... Args>
struct std::coroutine_traits<Task<T>, Args...> {
    static_assert((!std::is_reference_v<Args> && ...), "coroutine parameters go by value");
    using promise_type = TaskPromiseOf<T>;
};

template <class Me>
constexpr bool MayOwnCoroutines() {
    // A lambda is incomplete inside its own body. It would die before its coroutine.
    if constexpr (requires { sizeof(Me); }) return std::is_base_of_v<Kept, Me>;
    else return false;
}

template <class T, class Me, class... Args>
struct std::coroutine_traits<Task<T>, Me&, Args...> {
    static_assert(MayOwnCoroutines<Me>(), "a class with member coroutines derives from Kept; no coroutine lambdas");
    static_assert((!std::is_reference_v<Args> && ...), "coroutine parameters go by value");
    struct promise_type : TaskPromiseOf<T> {
        promise_type(Me& me, Args&...) { this->HoldOwner(me, typeid(me)); }
    };
};
