#pragma once

#include "engine/core/Wait.h"

#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <typeinfo>
#include <utility>

// The shared state of a task or completion: how it ended, and the waits for it.
class TaskOutcome {
public:
    TaskOutcome() = default;
    TaskOutcome(const TaskOutcome&) = delete;
    TaskOutcome& operator=(const TaskOutcome&) = delete;
    ~TaskOutcome();

    bool IsOver() const { return _ending != Ending::None; }
    bool IsCancelled() const { return _ending == Ending::Cancelled; }
    bool IsFailed() const { return _ending == Ending::Failed; }
    // Rethrows the failure or cancellation, if any.
    void Check();

    // Each ends the task and wakes its waits; urgent ones resume before all others. Returns false if it was
    // already over.
    bool Succeed(bool urgent = false);
    bool Fail(std::exception_ptr error, bool urgent = false);

    WaitLink waiting;
    const std::type_info* owner = nullptr;  // for the log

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

// Waits until a task has ended, successfully or not.
class OutcomeWait : public Wait {
public:
    explicit OutcomeWait(std::shared_ptr<TaskOutcome> outcome, CancellationToken token = {})
        : Wait(std::move(token)), _outcome(std::move(outcome)) {}

protected:
    std::shared_ptr<TaskOutcome> _outcome;

private:
    bool IsOver() override { return _outcome->IsOver(); }
    WaitLink& Ring() override { return _outcome->waiting; }
};

// Returns the task's value or rethrows its failure. The value is moved out of the last handle, otherwise
// copied.
template <class T>
class TaskWait final : public OutcomeWait {
public:
    using OutcomeWait::OutcomeWait;

    T await_resume() {
        Wait::await_resume();
        _outcome->Check();
        if constexpr (!std::is_void_v<T>) {
            T& value = *static_cast<TaskResult<T>&>(*_outcome).value;
            if constexpr (std::copy_constructible<T>)
                if (_outcome.use_count() > 1) return value;
            return std::move(value);
        }
    }
};
