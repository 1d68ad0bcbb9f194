#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"

#include <gtest/gtest.h>

#include <string>

// Runs tasks and tweens in frames of a tenth of a second. Starts with fresh state and collects logged errors.
class FrameTest : public testing::Test {
protected:
    FrameTest() {
        Clock::Get().Hold({});
        _listening = Log::OnLine().Subscribe([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Error) errors.append(line).append("\n");
        });
    }
    ~FrameTest() override { ResetProcessWide(); }

    void PlayFrames(int count = 1) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }

    std::string log, errors;

private:
    Subscription _listening;
};
