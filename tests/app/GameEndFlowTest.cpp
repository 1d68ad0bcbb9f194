/*
 * Checks that the end of a level goes on when a part of it fails. Small steps write their name and
 * the level into a shared log: the bookings run while the command is published, the screens one
 * after another over the next seconds. The second test lets a listener throw in the whole game
 * instead.
 */
#include "app/level-end/GameEndFlowController.h"
#include "app/level-end/GameEndSteps.h"
#include "core-play/BoardRun.h"
#include "engine/container/Container.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

struct Booking : IGameEndProcessStep {
    Booking(std::string* log, std::string name) : log(log), name(std::move(name)) {}
    void Process(const GameEndCommand& command) override {
        *log += name + command.levelData.levelId + " ";
        // Throws after writing, so the log proves that the step was reached.
        if (name == "fail") throw std::runtime_error("not booked");
    }
    std::string* log;
    std::string name;
};

struct Screen : IGameEndFlowStep, Kept {
    Screen(std::string* log, std::string name) : log(log), name(std::move(name)) {}
    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override {
        *log += name + command.levelData.levelId + " ";
        // The wait separates the screens in time: "ad" begins at 0 s, "fail" at 1 s and "last" at
        // 2 s.
        co_await Seconds(1);
        if (name == "fail") throw std::runtime_error("not shown");
        // "last" ends the sequence, which is why "never" must not appear in the log.
        co_return GameEndFlowStepResult{.abortSequence = name == "last"};
    }
    std::string* log;
    std::string name;
};

}  // namespace

TEST(GameEndFlow, ContinuesWhenStepsFail) {
    Stage stage;
    std::string log;
    auto scope = Scope::Build("level end", nullptr, [&](ContainerBuilder& builder) {
        for (const char* name : {"road", "fail", "chest"})
            builder.Add<Booking>(&log, name).As<IGameEndProcessStep>();
        for (const char* name : {"ad", "fail", "last", "never"})
            builder.Add<Screen>(&log, name).As<IGameEndFlowStep>();
        builder.Add<GameEndFlowController>();
    });
    stage.ExpectError("[Booking]");
    stage.ExpectError("[Screen]");

    GameEndCommand command;
    command.levelData.levelId = "7";
    Router::Get().Publish(command);
    // Publishing runs all bookings, and the first screen up to its wait.
    EXPECT_EQ(log, "road7 fail7 chest7 ad7 ");
    stage.Run(1.1);
    EXPECT_EQ(log, "road7 fail7 chest7 ad7 fail7 ");
    stage.Run(5);
    EXPECT_EQ(log, "road7 fail7 chest7 ad7 fail7 last7 ");
}

TEST(GameEndFlow, ContinuesWhenAListenerThrows) {
    BoardRun run;
    const Subscription listening =
        run.controller->OnLevelCompleted.Subscribe([] { throw std::runtime_error("a star is missing"); });
    run.stage.ExpectError("a star is missing");
    run.controller->RaiseLevelCompletedForDebug();
    run.stage.Run(3);
    EXPECT_EQ(run.controller->DisplayLevelNumber(), 2);
}
