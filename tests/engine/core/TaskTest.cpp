#include "engine/core/Task.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"

#include <gtest/gtest.h>

#include <string>

namespace {

// Frames of a tenth of a second, and what was logged as an error.
class TaskTest : public testing::Test {
protected:
    TaskTest() {
        Clock::Get().Hold({});
        Log::Listen([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Error) errors += line;
        });
    }
    ~TaskTest() override {
        Log::Listen({});
        ResetProcessWide();
    }

    void PlayFrames(int count) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }

    std::string log, errors;
};

class Chest : public Kept {
public:
    explicit Chest(std::string& log) : _log(log) {}
    ~Chest() { _log += "freed "; }

    Task<int> Open(Completion<int> key, CancellationToken token) {
        _log += "begins ";
        co_await Seconds(0.3);
        _log += "waited ";
        const int coins = co_await key.Wait(token);
        co_return coins + _bonus;
    }

private:
    std::string& _log;
    int _bonus = 5;
};

TEST_F(TaskTest, HoldsItsOwnersMemoryUntilItEnds) {
    auto chest = MakeKept<Chest>(log);
    Completion<int> key;
    const Task<int> opening = chest->Open(key, {});
    chest.reset();
    EXPECT_EQ(log, "begins ");
    PlayFrames(2);
    EXPECT_EQ(log, "begins ");
    PlayFrames(1);
    EXPECT_EQ(log, "begins waited ");

    EXPECT_TRUE(key.Complete(10));
    EXPECT_FALSE(key.Complete(20));
    EXPECT_FALSE(opening.IsOver());
    Scheduler::Get().ResumeWoken();
    EXPECT_TRUE(opening.IsOver());
    EXPECT_EQ(log, "begins waited freed ");
}

}  // namespace
