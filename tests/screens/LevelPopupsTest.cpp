#include "core-play/BoardRun.h"
#include "core-play/level/GameplayConfigService.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "framework/texts/LocalText.h"
#include "outside/SentEvents.h"
#include "ui-framework/navigation/Navigation.h"

#include <gtest/gtest.h>

// The game as someone plays it who reads what stands on the buttons.
class PopupRun : public BoardRun {
public:
    using BoardRun::BoardRun;

    // Taps the topmost thing that says this.
    bool TapText(std::string_view term) {
        Canvas::LayOutAll();
        const auto texts = Scenes::Get().FindAll<LocalText>();
        for (auto text = texts.rbegin(); text != texts.rend(); ++text) {
            if ((*text)->Term() != term) continue;
            stage.Tap((*text)->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
            stage.Run(0.5);
            return true;
        }
        return false;
    }
    bool IsOpen(std::string_view view) { return Scenes::Get().Services().Get<NavigationTree>().IsOpen(view); }
    void Open(const char* view) {
        Scenes::Get().Services().Get<Navigation>().OpenPopup(view);
        stage.Run(0.5);
    }
};

TEST(LevelPopups, EndWithTheirAttempt) {
    PopupRun run("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0");
    const auto first = run.board->GetLevelModel();

    // A win while the game is paused: nothing on the popup counts any more.
    run.Open("pause");
    run.controller->RaiseLevelCompletedForDebug();
    run.stage.Run(2);
    EXPECT_FALSE(run.IsOpen("pause"));
    EXPECT_EQ(run.controller->DisplayLevelNumber(), 2);

    run.Open("restart");
    const auto second = run.board->GetLevelModel();
    EXPECT_TRUE(run.TapText("restart"));
    EXPECT_FALSE(run.IsOpen("restart"));
    EXPECT_NE(run.board->GetLevelModel(), second);

    run.Open("pause");
    EXPECT_TRUE(run.TapText("pause.quit"));
    EXPECT_TRUE(run.TapText("pause.stay"));
    EXPECT_FALSE(run.IsOpen("home"));
    run.Open("pause");
    EXPECT_TRUE(run.TapText("pause.quit"));
    EXPECT_TRUE(run.TapText("pause.quit"));
    EXPECT_TRUE(run.IsOpen("home"));
    EXPECT_TRUE(run.TapText("home.play"));
    EXPECT_FALSE(run.IsOpen("home"));
}

TEST(LevelPopups, ALostCountdownAsksWhatComesNext) {
    PopupRun run;
    Scenes::Get().Services().Get<GameplayConfigService>().SetLevelTimerModeFromRemote(true);
    const auto lose = [&] {
        LevelData level = LevelCodec::Decode("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0");
        level.duration = 5;
        run.controller->LoadLevel(level);
        run.stage.Run(0.5);
        run.Drag({{0, 0}, {1, 0}});
        run.Open("pause");
        run.stage.Run(6);
        EXPECT_TRUE(run.IsOpen("revive"));
        EXPECT_FALSE(run.IsOpen("pause")) << "it belongs to the attempt that is over";
    };
    lose();
    run.stage.SavePicture("lost-countdown");
    EXPECT_TRUE(run.TapText("home"));
    EXPECT_TRUE(run.IsOpen("home"));
    run.stage.Run(10);
    EXPECT_FALSE(run.IsOpen("revive")) << "the countdown of a level that was left stands still";
    EXPECT_TRUE(run.TapText("home.play"));

    lose();
    const auto lost = run.board->GetLevelModel();
    EXPECT_TRUE(run.TapText("restart"));
    EXPECT_NE(run.board->GetLevelModel(), lost);
}
