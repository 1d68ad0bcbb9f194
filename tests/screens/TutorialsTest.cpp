#include "core-play/BoardRun.h"
#include "engine/device/Preferences.h"
#include "outside/SentEvents.h"
#include "ui-framework/navigation/Navigation.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

TEST(Tutorials, ExplainEachMechanicOnceAndWarnBeforeHardLevels) {
    BoardRun run;
    FeatureTutorialSaves::ResetAll();
    LevelData level = LevelCodec::Decode("v1;g=5,1;e=1F;p=1:RE1@0,0|1:BL1@1,0i1;d=BL@4,0(RE);k=1:1@2,0");
    level.difficulty = 1;
    run.controller->LoadLevel(level);
    run.stage.Run(0.2);
    EXPECT_TRUE(run.IsOpen("hard_level"));
    run.stage.Run(1);
    run.stage.SavePicture("hard-level");
    run.stage.Run(2);
    ASSERT_TRUE(run.IsOpen("feature_card"));
    run.stage.SavePicture("feature-card");

    // A card that is open when the level begins anew has not been read.
    run.controller->LoadLevel(level);
    run.stage.Run(3.5);
    int cards = 0;
    while (run.IsOpen("feature_card") && cards < 9) {
        ++cards;
        EXPECT_TRUE(run.TapText("tutorial.got_it"));
    }
    EXPECT_EQ(cards, 3);
    using enum FeatureTutorialType;
    for (const auto type : {Distributor, IceBlock, Crates}) EXPECT_TRUE(FeatureTutorialSaves::WasShown(type));

    level.difficulty = 0;
    run.controller->LoadLevel(level);
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("feature_card"));
}

TEST(Tutorials, AHandShowsTheFirstDrag) {
    BoardRun run;
    run.stage.Run(0.7);
    run.stage.SavePicture("first-level");
    run.Press({1, 2});
    run.MoveTo({1, 3});
    run.stage.SavePicture("first-level-held");
    run.MoveTo({1, 5});
    run.stage.Release();
    run.stage.Run(1);
    std::vector<std::string> events = SentEvents(run.stage.DataFolder());
    std::erase_if(events, [](const std::string& event) { return !event.starts_with("init_tutor"); });
    EXPECT_THAT(events, testing::ElementsAre(testing::StartsWith("init_tutor_started"),
                                             testing::StartsWith("init_tutor_finished")));
}
