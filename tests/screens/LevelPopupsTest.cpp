/*
 * Drives the pause, restart, settings, language and revive popups through a BoardRun and checks
 * what happens to them when the attempt under them ends or another popup covers them. Taps on
 * texts stand for a player's choices, while direct calls to Navigation and NavigationTree open or
 * close views without waiting. The outcome is read from the open views, the identity of the level
 * model, card opacities and a pixel of the picture. Times matter throughout, because several
 * checks depend on a tap or a frame falling within an animation.
 */
#include "core-play/BoardRun.h"
#include "core-play/level/GameplayConfigService.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "outside/SentEvents.h"

#include <gtest/gtest.h>

TEST(LevelPopups, EndWithTheirAttempt) {
    BoardRun run("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0");
    const auto first = run.board->GetLevelModel();

    // A win while the game is paused closes the popup, and one that is about to open.
    run.Open("pause");
    run.Get<Navigation>().OpenPopup("restart");
    run.controller->RaiseLevelCompletedForDebug();
    EXPECT_TRUE(run.GoOnAfterWin());
    EXPECT_FALSE(run.IsOpen("pause"));
    EXPECT_FALSE(run.IsOpen("restart"));
    EXPECT_EQ(run.controller->DisplayLevelNumber(), 2);

    run.Open("restart");
    // A restart has to replace the model, so the one from before the tap is kept for comparison.
    const auto second = run.board->GetLevelModel();
    EXPECT_TRUE(run.TapText("restart"));
    EXPECT_FALSE(run.IsOpen("restart"));
    EXPECT_NE(run.board->GetLevelModel(), second);

    run.Open("pause");
    EXPECT_TRUE(run.TapText("pause.quit"));
    // The first tap on quit only brings up a question. Staying answers it, so home must not have
    // opened.
    EXPECT_TRUE(run.TapText("pause.stay"));
    EXPECT_FALSE(run.IsOpen("home"));
    run.Open("pause");
    // The point is looked up once, before the first tap, so that both taps land on the same spot
    // with no time run between them. The second one must not count as the answer to the question
    // that the first one raised.
    glm::vec2 quit{0};
    for (const LocalText* text : Scenes::Get().FindAll<LocalText>())
        if (text->Term() == "pause.quit") quit = text->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
    run.stage.Tap(quit);
    run.stage.Tap(quit);
    run.stage.Run(0.5);
    EXPECT_FALSE(run.IsOpen("home")) << "the second tap is no answer";
    run.Open("pause");
    EXPECT_TRUE(run.TapText("pause.quit"));
    EXPECT_TRUE(run.TapText("pause.quit"));
    EXPECT_TRUE(run.IsOpen("home"));
    EXPECT_TRUE(run.TapText("home.play"));
    EXPECT_FALSE(run.IsOpen("home"));
}

TEST(LevelPopups, OnlyTheTopmostCardIsVisible) {
    BoardRun run;
    // The opacity of the topmost card with this text.
    const auto opacityOf = [](std::string_view term) {
        // No expectation below uses -1, so a card whose text isn't found fails the check instead
        // of passing as hidden.
        float opacity = -1;
        for (const LocalText* text : Scenes::Get().FindAll<LocalText>())
            if (text->Term() == term) opacity = text->Object().FindAbove<OpacityGroup>()->Opacity();
        return opacity;
    };
    run.Open("pause");
    run.Open("settings");
    run.Open("language");
    run.stage.SavePicture("cards");
    EXPECT_EQ(opacityOf("pause.title"), 0);
    EXPECT_EQ(opacityOf("settings.language"), 1);
    // The last entry of the snapshot is the view opened last, here the language card. Closing it
    // uncovers settings but not pause, which is still covered by settings.
    run.Get<NavigationTree>().OnCloseAsked(run.Get<NavigationTree>().Snapshot().back().node);
    run.stage.Run(0.5);
    EXPECT_EQ(opacityOf("pause.title"), 0);
    EXPECT_TRUE(run.TapText("settings.language")) << "it reacts again";
    EXPECT_TRUE(run.IsOpen("language"));
    run.ClosePopups();
    run.Open("pause");
    EXPECT_EQ(opacityOf("pause.title"), 1);
}

TEST(LevelPopups, TheirBackgroundDoesNotFlicker) {
    BoardRun run;
    auto& tree = run.Get<NavigationTree>();
    const auto close = [&] { tree.OnCloseAsked(tree.Snapshot().back().node); };
    // Reads the first colour channel of one pixel at (0, 0) as a measure of how dark the
    // background is.
    const auto ground = [] { return int(Painter::Get().TakePicture().At(0, 0)[0]); };
    run.Open("pause");
    run.stage.Run(0.5);
    run.stage.SavePicture("card");
    const int dark = ground();
    const auto expectDark = [&](std::string_view meanwhile) {
        // Each frame is checked by itself, since a flicker may last just one. With a dark value of
        // 40, readings from 38 to 42 would pass.
        for (int frame = 0; frame < 12; ++frame) {
            run.stage.Frame();
            EXPECT_NEAR(ground(), dark, 2) << meanwhile << ", frame " << frame;
        }
    };
    run.Get<Navigation>().OpenPopup("settings");
    expectDark("one opens above another");
    close();
    expectDark("it closes again");
    close();
    // A single frame leaves the old card still closing when the next is requested, so the
    // background has to stay dark across the change.
    run.stage.Frame();
    run.Get<Navigation>().OpenPopup("settings");
    expectDark("one follows the other");
    close();
    run.stage.Run(0.5);
    // This shows that the pixel does get brighter without popups. Otherwise the checks above would
    // pass even if it never changed.
    EXPECT_GT(ground(), dark + 20);
}

TEST(LevelPopups, ASecondQuickTapDoesNotCloseAnotherCard) {
    BoardRun run;
    const auto tapCross = [&] {
        glm::vec2 cross{0};
        // There is no break, so with several crosses in the scene the last one found is tapped.
        for (const Image* icon : Scenes::Get().FindAll<Image>())
            if (icon->GetSprite() == "hud/icon_close")
                cross = icon->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
        run.stage.Tap(cross);
        run.stage.Run(0.1);
    };
    run.Get<Navigation>().OpenPopup("settings");
    // The first tap comes about 0.2 s after the request and must be ignored. tapCross then runs
    // another 0.1 s, so the second one comes late enough to close the card.
    run.stage.Run(0.2);
    tapCross();
    EXPECT_TRUE(run.IsOpen("settings"));
    tapCross();
    EXPECT_FALSE(run.IsOpen("settings")) << "a later tap is meant for it";

    run.Open("pause");
    run.Open("settings");
    // The second tap comes 0.2 s after the first. By then settings must be gone and pause must
    // have survived both. The third, another 0.2 s later, must close pause.
    tapCross();
    run.stage.Run(0.1);
    tapCross();
    EXPECT_FALSE(run.IsOpen("settings"));
    EXPECT_TRUE(run.IsOpen("pause"));
    run.stage.Run(0.1);
    tapCross();
    EXPECT_FALSE(run.IsOpen("pause"));
}

TEST(LevelPopups, ExpiredCountdownOffersToContinue) {
    BoardRun run;
    run.Get<GameplayConfigService>().SetLevelTimerModeFromRemote(true);
    // The check runs at the moment revive opens. Looking only afterwards couldn't tell whether
    // pause had closed before it or after it.
    const auto opening = run.Get<NavigationTree>().OnOpened.Subscribe([&](const std::string& view) {
        if (view == "revive") EXPECT_FALSE(run.IsOpen("pause")) << "it would bring the banner back later";
    });
    const auto lose = [&] {
        LevelData level = LevelCodec::Decode("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0");
        level.duration = 5;
        run.controller->LoadLevel(level);
        run.stage.Run(0.5);
        run.Drag({{0, 0}, {1, 0}});
        run.Open("pause");
        // Six seconds outlast the duration of 5, so the attempt is lost while pause was the popup
        // on top.
        run.stage.Run(6);
        EXPECT_TRUE(run.IsOpen("revive"));
        EXPECT_FALSE(run.IsOpen("pause")) << "it belongs to the attempt that is over";
    };
    lose();
    run.stage.SavePicture("lost-countdown");
    EXPECT_TRUE(run.TapText("home"));
    EXPECT_TRUE(run.IsOpen("home"));
    // Twice the level's duration, so a countdown that was still running would have offered revive
    // by now.
    run.stage.Run(10);
    EXPECT_FALSE(run.IsOpen("revive")) << "the countdown of a closed level has stopped";
    EXPECT_TRUE(run.TapText("home.play"));

    lose();
    const auto lost = run.board->GetLevelModel();
    EXPECT_TRUE(run.TapText("restart"));
    EXPECT_NE(run.board->GetLevelModel(), lost);
}
