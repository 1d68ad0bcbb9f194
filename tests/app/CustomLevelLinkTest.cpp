/*
 * Opens levels from links, both while the game runs and as it starts. Bad links must leave the
 * current level alone, while a good one replaces it, even when the home screen is open.
 */
#include "core-play/BoardRun.h"
#include "engine/device/Device.h"

#include <gtest/gtest.h>

TEST(CustomLevelLink, PlaysItsLevelAndNothingElse) {
    BoardRun run;
    const auto first = run.board->GetLevelModel();
    for (const char* link : {"game://level", "game://level?level_layout=", "game://level?other=v1;g=2,1;e=3"})
        Device::Get().OnLink(link);
    for (const char* size : {"99999999,99999999", "-5,5", "1000,1000"})
        Device::Get().OnLink(std::string("game://level?level_layout=v1;g=") + size);
    // Compares the model objects themselves, so even reloading the same level would fail.
    EXPECT_EQ(run.board->GetLevelModel(), first);

    const std::string link = "game://level?level_layout=v1;g=2,1;e=3;p=1:RE1@0,0;b=RE@1,0";
    Device::Get().OnLink(link);
    EXPECT_EQ(run.board->GetBoardContext().Width(), 2);
    run.Restart(link);
    EXPECT_EQ(run.board->GetBoardContext().Width(), 2);
    // One drag wins this tiny board, and then the game must return to a normal level instead of
    // repeating the link's.
    run.Drag({{0, 0}, {1, 0}});
    EXPECT_TRUE(run.GoOnAfterWin());
    EXPECT_NE(run.board->GetBoardContext().Width(), 2);
}

TEST(CustomLevelLink, IsNotHiddenBehindHome) {
    const std::string link = "game://level?level_layout=v1;g=2,1;e=3;p=1:RE1@0,0;b=RE@1,0";
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 5) run.controller->ForceNext();
    run.Restart();
    // From level 5 on the game starts at home, which the link has to close.
    ASSERT_TRUE(run.WaitFor("home"));
    Device::Get().OnLink(link);
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("home"));

    run.Restart(link);
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("home"));
    EXPECT_EQ(run.board->GetBoardContext().Width(), 2);
}
