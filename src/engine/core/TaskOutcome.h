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

// Waits for the end of a task, whichever it is.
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

// Throws what the task threw, or gives its value: moved out when nobody else holds the task, else copied.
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
