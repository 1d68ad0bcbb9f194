#include "engine/core/Tween.h"

#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

namespace {

// A value that tweens move, in frames of a tenth of a second.
class TweenTest : public testing::Test {
protected:
    TweenTest() { Clock::Get().Hold({}); }
    ~TweenTest() override { ResetProcessWide(); }

    void PlayFrames(int count) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }
    ValueTween<float> MoveTo(float end, float seconds) {
        return Tween::To([this] { return x; }, [this](float value) { x = value; }, end, seconds);
    }

    float x = 0;
    std::string log;
};

TEST_F(TweenTest, ReadsItsStartWhenItsTimeComes) {
    Clock::Get().Advance(0.1);
    Sequence::Create()
        .AppendPause(0.2f)
        .Append(MoveTo(10, 0.2f).SetEase(Ease::Linear))
        .Append(MoveTo(0, 0.2f).SetEase(Ease::Linear))
        .OnComplete([&] { log += "done"; });
    Scheduler::Get().RunFrame();
    x = 4;
    PlayFrames(2);
    EXPECT_FLOAT_EQ(x, 4);
    PlayFrames(1);
    EXPECT_FLOAT_EQ(x, 7);
    PlayFrames(2);
    EXPECT_FLOAT_EQ(x, 5);
    EXPECT_EQ(log, "");
    PlayFrames(1);
    EXPECT_FLOAT_EQ(x, 0);
    EXPECT_EQ(log, "done");
}

}  // namespace
