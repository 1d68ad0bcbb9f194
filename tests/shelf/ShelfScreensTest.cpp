#include "engine/ui/Canvas.h"
#include "shelf/screens/SeasonChallengeViewActivatorView.h"
#include "shelf/screens/SplashScreenOverlay.h"
#include "stage/Stage.h"
#include "ui-framework/kit/Bar.h"

#include <gtest/gtest.h>

TEST(SplashScreenOverlay, FollowsTheProgressSmoothly) {
    Stage stage;
    auto& splash = AddSplashScreenOverlay(stage.PlayEmpty());
    const Ref<Bar> bar(*splash.Object().FindBelow<Bar>(true));
    splash.Show();
    stage.Frame();
    struct Report {
        float progress;
        int frames;
        float shown;
    };
    for (const auto& [progress, frames, shown] :
         {Report{0.5f, 5, 0.25f}, {0.5f, 10, 0.5f}, {1.5f, 20, 1}, {-1, 10, 0.5f}}) {
        splash.UpdateProgress(progress);
        for (int i = 0; i < frames; ++i) stage.Frame();
        EXPECT_NEAR(bar->Shown(), shown, 1e-4) << progress;
    }
    stage.SavePicture("splash-overlay");
    splash.Hide();
    stage.Frame();
    EXPECT_FALSE(bar);
}

TEST(SeasonActivator, SwitchesThePanelWithItsGround) {
    Stage stage;
    SceneObject& view = stage.PlayEmpty().AddChild("Season");
    view.Add<Canvas>();
    SceneObject& panel = view.AddChild("Panel");
    auto& group = view.Add<OpacityGroup>();
    auto& ground = view.Add<Image>();
    auto& activator = view.Add<SeasonChallengeViewActivatorView>(
        {.container = panel, .background = ground, .group = group});
    stage.Frame();
    EXPECT_FALSE(panel.IsSwitchedOn());
    EXPECT_EQ(group.Opacity(), 0);
    EXPECT_EQ(ground.Tint().a, 0.8f);
    activator.SetVisible(true);
    EXPECT_TRUE(panel.IsSwitchedOn());
    EXPECT_EQ(group.Opacity(), 1);
}
