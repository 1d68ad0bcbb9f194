/*
 * Checks when tasks run, what they keep alive, and how they end: with a value, a failure or a
 * cancellation. A task runs at once up to its first wait. After that it goes on only when the
 * scheduler runs a frame or resumes woken tasks, so the tests step the scheduler and compare a log
 * after each step. Destructors write to the log too, which shows when a task lets go of its
 * objects.
 */
#include "engine/core/Task.h"

#include "engine/core/Attempt.h"
#include "engine/core/FrameTest.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace {

class TaskTest : public FrameTest {};

class Chest : public Kept {
public:
    explicit Chest(std::string& log) : _log(log) {}
    ~Chest() { _log += "freed "; }

    Task<int> Open(Completion<int> key) {
        _log += "begins ";
        co_await Seconds(0.3);
        _log += "waited ";
        // Uses a member after the caller may have dropped its pointer to the chest, so the running
        // task must keep the chest alive.
        co_return co_await key + _bonus;
    }
    Task<> Break() {
        co_await NextFrame();
        throw std::runtime_error("the lid is stuck");
    }

private:
    std::string& _log;
    int _bonus = 5;
};

// Awaits one task twice. Both awaits return the stored result without waiting when the task is
// already over.
Task<> ReadTwice(Task<int> task, int* coins) {
    *coins = co_await task + co_await task;
}

TEST_F(TaskTest, KeepsItsOwnerAliveUntilItEnds) {
    auto chest = MakeKept<Chest>(log);
    const Completion<int> key;
    const Task<int> opening = chest->Open(key);
    // Drops the only pointer outside the task. "freed " must not appear before the task has ended.
    chest.reset();
    PlayFrames(2);
    EXPECT_EQ(log, "begins ");
    PlayFrames(1);
    EXPECT_EQ(log, "begins waited ");

    // The task got a copy of the completion, and both share one state. The first value wins: 10 +
    // 5 = 15, which ReadTwice adds up to 30.
    EXPECT_TRUE(key.Complete(10));
    EXPECT_FALSE(key.Complete(20));
    EXPECT_FALSE(opening.IsOver()) << "a task resumes only after the completer has returned";
    Scheduler::Get().ResumeWoken();
    EXPECT_TRUE(opening.IsOver());
    EXPECT_EQ(log, "begins waited freed ");

    // Later callers get the value immediately, as often as they want.
    int coins = 0;
    ReadTwice(opening, &coins).Forget();
    EXPECT_EQ(coins, 30);
}

Task<> Walk(std::string* log) {
    // Even a wait of no length gives up control until the scheduler runs a frame.
    co_await Seconds(0);
    *log += "a";
    co_await NextFrame();
    *log += "b";
    co_await Seconds(0.2);
    *log += "c";
    co_await UnscaledSeconds(0.2);
    *log += "d";
    co_await Until([log] { return log->ends_with("!"); });
    *log += "e";
}

TEST_F(TaskTest, WaitsForFramesAndTime) {
    Walk(&log).Forget();
    Scheduler::Get().RunFrame();
    EXPECT_EQ(log, "a") << "not in the frame that asked";
    PlayFrames();
    EXPECT_EQ(log, "ab");
    // At half speed a frame adds 0.05 s of scaled time, so 0.2 s take four frames. The unscaled
    // wait that follows still takes two.
    Clock::Get().SetTimeScale(0.5);
    PlayFrames(3);
    EXPECT_EQ(log, "ab");
    PlayFrames();
    EXPECT_EQ(log, "abc");
    PlayFrames(2);
    EXPECT_EQ(log, "abcd");
    log += "!";
    PlayFrames();
    EXPECT_EQ(log, "abcd!e");
}

// Logs when the coroutine that holds it is unwound or destroyed, which is how the tests see that a
// cancelled task has cleaned up.
struct Lamp {
    std::string* log;
    ~Lamp() { *log += "off "; }
};

Task<> Shine(std::string* log, CancellationToken token) {
    const Lamp lamp{log};
    co_await Seconds(100, token);
    *log += "never ";
}

TEST_F(TaskTest, CancellingEndsAWaitWithoutAnError) {
    CancellationSource screen;
    // Linked to the screen's token, so cancelling the screen cancels the popup as well.
    const CancellationSource popup({screen.Token()});
    const Task<> shining = Shine(&log, popup.Token());
    const Task<> both = All(shining, Shine(&log, {}));
    PlayFrames();
    screen.Cancel();
    // Cancel only wakes the task. It unwinds when the scheduler resumes it.
    EXPECT_EQ(log, "");
    Scheduler::Get().ResumeWoken();
    EXPECT_EQ(log, "off ");
    EXPECT_TRUE(shining.IsCancelled());
    EXPECT_FALSE(both.IsOver());
    // The task of the other lamp is still waiting at the end, and is cleaned up as well.
    ResetProcessWide();
    EXPECT_EQ(log, "off off ");
    EXPECT_EQ(errors, "");
}

Task<> Repair(std::shared_ptr<Chest> chest, std::string* log) {
    try {
        co_await chest->Break();
    } catch (const std::exception& error) {
        *log += error.what();
    }
}

TEST_F(TaskTest, LogsOnlyUnhandledFailures) {
    const auto chest = MakeKept<Chest>(log);
    Repair(chest, &log).Forget();
    PlayFrames();
    EXPECT_EQ(log, "the lid is stuck");
    EXPECT_EQ(errors, "");
    chest->Break().Forget();
    PlayFrames();
    EXPECT_EQ(errors, "[Chest] std::runtime_error: the lid is stuck\n");

    errors.clear();
    // The combined task is itself forgotten, so the failure it receives is logged too, under the
    // name "Task". The failure it can't pass on appears under "Chest".
    All(chest->Break(), chest->Break()).Forget();
    PlayFrames();
    EXPECT_EQ(errors,
              "[Chest] std::runtime_error: the lid is stuck\n"
              "[Task] std::runtime_error: the lid is stuck\n")
        << "the awaiter gets the first failure, the log the others";
}

// The first Attempt swallows a failure and lets the story go on. The second meets a cancellation,
// which passes through and ends this task as cancelled.
Task<> Tell(std::shared_ptr<Chest> chest, std::string* log, CancellationToken token) {
    co_await Attempt("Story", chest->Break());
    *log += "goes on ";
    co_await Attempt("Story", Shine(log, std::move(token)));
    *log += "never ";
}

TEST_F(TaskTest, AttemptSurvivesFailuresButNotCancellation) {
    CancellationSource screen;
    const Task<> story = Tell(MakeKept<Chest>(log), &log, screen.Token());
    PlayFrames();
    EXPECT_EQ(errors, "[Story] std::runtime_error: the lid is stuck\n");
    screen.Cancel();
    PlayFrames();
    EXPECT_TRUE(story.IsCancelled());
    EXPECT_THAT(log, testing::HasSubstr("goes on off "));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("never")));
}

}  // namespace
