/*
 * Checks how many stars the progress bar of the HUD shows while its time runs, and how many it
 * awards when frozen. The bar starts out inactive and is switched on by the test, and its time
 * doesn't run before Begin.
 */
#include "engine/ui/Canvas.h"
#include "screens/hud/StarsProgressBar.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(StarsProgressBar, LosesAStarWithEachThirdOfTheBar) {
    Stage stage;
    SceneObject& header = stage.PlayEmpty().AddChild("Header");
    header.Add<Canvas>();
    AddStarsProgressBar(header);
    auto& stars = *header.FindBelow<StarsProgressBar>(true);
    EXPECT_FALSE(stars.Object().IsActive());
    stars.Object().SetActive(true);
    stars.ResetForLevel(2);
    stage.Run(3);
    EXPECT_EQ(stars.CurrentStars(), 3) << "it hasn't begun";
    struct Moment {
        double seconds;
        int left, earned;
    };
    stars.Begin();
    // The seconds are added up, because Begin goes on from where the freeze stopped: the checks
    // fall at 1.9, 2.1, 3.1, 3.9 and 4.4 s. The extra second after each freeze doesn't count.
    for (const auto& [seconds, left, earned] :
         {Moment{1.9, 3, 3}, {0.2, 2, 2}, {1, 1, 1}, {0.8, 1, 1}, {0.5, 0, 0}}) {
        stage.Run(seconds);
        if (left == 2) stage.SavePicture("star-timer");
        EXPECT_EQ(stars.CurrentStars(), left);
        stars.FreezeAndComputeFinalStars();
        EXPECT_EQ(stars.LastEarnedStars(), earned);
        stage.Run(1);
        EXPECT_EQ(stars.CurrentStars(), left) << "it stands still";
        stars.Begin();
    }
    stars.ResetForLevel(0);
    stars.Begin();
    stage.Run(1);
    EXPECT_EQ(stars.CurrentStars(), 3) << "a level without a time";
}
