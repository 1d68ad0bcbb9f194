/*
 * Carries a coroutine from its start to the waits for its result. A promise enters the scheduler's
 * list of unfinished coroutines when it is made and leaves it when destroyed. Finish passes the
 * ending to the shared outcome, which wakes its waits, and Check then rethrows a failure to
 * whoever asks. The timed waits compare the clock with a value fixed at their construction.
 */
#include "engine/core/Task.h"

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/Scheduler.h"
#include "engine/core/TypeName.h"

// Tolerance for summed frame times, so that rounding never costs a wait an extra frame.
constexpr double Rounding = 1e-6;

TaskOutcome::~TaskOutcome() {
    if (_ending != Ending::Failed || _isErrorSeen) return;
    Guarded(owner ? TypeName(*owner) : "Task", [this] { std::rethrow_exception(_error); });
}

void TaskOutcome::Check() {
    if (_ending == Ending::Cancelled) throw Cancelled{};
    if (_ending != Ending::Failed) return;
    _isErrorSeen = true;
    std::rethrow_exception(_error);
}

bool TaskOutcome::Succeed(bool urgent) {
    if (IsOver()) return false;
    _ending = Ending::Success;
    Scheduler::Get().Wake(waiting, urgent);
    return true;
}

bool TaskOutcome::Fail(std::exception_ptr error, bool urgent) {
    if (IsOver()) return false;
    try {
        // Rethrowing is how the type of a stored exception is found out, so the error must not be
        // null.
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        _ending = Ending::Cancelled;
    } catch (...) {
        _ending = Ending::Failed;
        _error = std::move(error);
    }
    Scheduler::Get().Wake(waiting, urgent);
    return true;
}

TaskPromise::TaskPromise(std::coroutine_handle<> coroutine, std::shared_ptr<TaskOutcome> outcome)
    : _outcome(std::move(outcome)), _coroutine(coroutine) {
    Scheduler& scheduler = Scheduler::Get();
    _older = scheduler._newest;
    if (_older) _older->_newer = this;
    scheduler._newest = this;
}

TaskPromise::~TaskPromise() {
    if (_older) _older->_newer = _newer;
    if (_newer)
        _newer->_older = _older;
    else
        Scheduler::Get()._newest = _older;
}

void TaskPromise::HoldOwner(const Kept& owner, const std::type_info& type) {
    _owner = owner.HoldMemory();
    _outcome->owner = &type;
}

// The promise lives in the coroutine frame, so no member may be touched after destroy(). The
// outcome ends only afterwards: when a waiting task resumes, the coroutine's locals are already
// gone. The owner, declared first, is released last.
void TaskPromise::Finish() noexcept {
    // Moved out of the coroutine frame, which is destroyed below.
    const auto owner = std::move(_owner);
    const auto outcome = std::move(_outcome);
    auto error = std::move(_error);
    _coroutine.destroy();
    if (error)
        outcome->Fail(std::move(error), true);
    else
        outcome->Succeed(true);
}

NextFrame::NextFrame(CancellationToken token) : Wait(std::move(token)), _asked(Clock::Get().Frame()) {}
bool NextFrame::IsOver() {
    return Clock::Get().Frame() != _asked;
}

Seconds::Seconds(double seconds, CancellationToken token)
    : Wait(std::move(token)), _end(Clock::Get().Time() + seconds) {}
bool Seconds::IsOver() {
    // A wait for 1 second that began at 0 also ends if the frame times add up to 0.9999999.
    return Clock::Get().Time() >= _end - Rounding;
}

UnscaledSeconds::UnscaledSeconds(double seconds, CancellationToken token)
    : Wait(std::move(token)), _end(Clock::Get().UnscaledTime() + seconds) {}
bool UnscaledSeconds::IsOver() {
    return Clock::Get().UnscaledTime() >= _end - Rounding;
}

// The list is taken by value so that it lives in the coroutine frame across suspensions. Waiting
// in turn costs no extra time, as the tasks run on their own. The failure thrown is the first in
// list order, not in time.
Task<> All(std::vector<AnyTask> tasks) {
    for (const AnyTask& task : tasks) co_await OutcomeWait(task.outcome);
    for (const AnyTask& task : tasks) task.outcome->Check();
}
