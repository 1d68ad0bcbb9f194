#pragma once

#include "engine/core/Kept.h"
#include "engine/core/TaskOutcome.h"
#include "engine/core/Wait.h"

#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

// A coroutine on the frame loop. It starts synchronously, keeps running if this handle is dropped, and may be
// awaited by several callers.
template <class T = void>
class [[nodiscard]] Task {
public:
    // An already completed task, for operations that have nothing to wait for.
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

    // Use `co_await task`, or `co_await task.Wait(token)` to stop waiting when the token is cancelled. The
    // task itself keeps running.
    TaskWait<T> Wait(CancellationToken token = {}) const& { return TaskWait<T>(_result, std::move(token)); }
    TaskWait<T> Wait(CancellationToken token = {}) && {
        return TaskWait<T>(std::move(_result), std::move(token));
    }
    TaskWait<T> operator co_await() const& { return Wait(); }
    TaskWait<T> operator co_await() && { return std::move(*this).Wait(); }

    // Marks a task as fire-and-forget. Like every unobserved failure, its failure is logged.
    void Forget() const {}

private:
    template <class>
    friend class TaskPromiseOf;
    template <class>
    friend class Completion;
    friend struct AnyTask;
    explicit Task(std::shared_ptr<TaskResult<T>> result) : _result(std::move(result)) {}

    std::shared_ptr<TaskResult<T>> _result;
};

// A task that is completed by hand, such as a player's answer. The first completion wins; waiting tasks
// resume in the same frame, after the completing call has returned.
template <class T = void>
class Completion {
public:
    Completion() : _result(std::make_shared<TaskResult<T>>()) {}

    // Each returns whether it was the first completion.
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

class NextFrame final : public Wait {
public:
    explicit NextFrame(CancellationToken token = {});

private:
    bool IsOver() override;

    std::uint64_t _asked;
};

// Waits for game time, which is scaled by Clock::TimeScale(). Zero seconds don't suspend.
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

// Evaluates the test immediately, then once per frame.
template <std::predicate Test>
class Until final : public Wait {
public:
    explicit Until(Test test, CancellationToken token = {})
        : Wait(std::move(token)), _test(std::move(test)) {}

private:
    bool IsOver() override { return _test(); }

    Test _test;
};

// Any task, without its result.
struct AnyTask {
    template <class T>
    AnyTask(const Task<T>& task) : outcome(task._result) {}

    std::shared_ptr<TaskOutcome> outcome;
};

// Waits until all tasks have ended, then throws the first failure, if any. The others are logged.
Task<> All(std::vector<AnyTask> tasks);
template <class... T>
Task<> All(const Task<T>&... tasks) {
    return All(std::vector<AnyTask>{tasks...});
}

#include "engine/core/TaskPromise.h"
