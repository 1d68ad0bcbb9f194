/*
 * Drives single screen components inside hand-built scenes and checks what their bars, images and
 * objects show. Time passes when a test runs frames, so animations are checked after a known
 * number of seconds. The objects that a component controls are handed to it in its settings, and
 * the tests keep references to them to see its effects. Reading pixels back needs an offscreen
 * window, which the clip test opens itself.
 */
#include "core-play/BoardRun.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "shelf/graphics/ProgressBar.h"
#include "shelf/screens/BannerLayoutAdjuster.h"
#include "shelf/screens/GameCanvasMatchWidthOrHeight.h"
#include "shelf/screens/SeasonChallengeViewActivatorView.h"
#include "shelf/screens/SplashScreenOverlay.h"
#include "shelf/screens/SplashscreenManager.h"
#include "shelf/screens/TutorialVideoIllustration.h"
#include "shelf/screens/WinScreenFeatureView.h"
#include "ui-framework/kit/Bar.h"

#include <gtest/gtest.h>

#include <fstream>

TEST(SplashScreenOverlay, FollowsTheProgressSmoothly) {
    Stage stage;
    auto& splash = AddSplashScreenOverlay(stage.PlayEmpty());
    // Held as a Ref because the last check asks whether the bar still exists after Hide.
    const Ref<Bar> bar(*splash.Object().FindBelow<Bar>(true));
    splash.Show();
    stage.Frame();
    struct Report {
        float progress;
        int frames;
        float shown;
    };
    // The rows build on each other, as the bar keeps its state. They fit a step of 0.05 a frame: 5
    // frames reach 0.25 and 10 more reach 0.5. The report of 1.5 ends at 1, and ten frames towards
    // -1 lead back down to 0.5.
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
    // SetVisible has not been called yet, so the panel has to start hidden.
    EXPECT_FALSE(panel.IsSwitchedOn());
    EXPECT_EQ(group.Opacity(), 0);
    EXPECT_EQ(ground.Tint().a, 0.8f);
    activator.SetVisible(true);
    // No frame runs in between, so SetVisible has to take effect at once.
    EXPECT_TRUE(panel.IsSwitchedOn());
    EXPECT_EQ(group.Opacity(), 1);
}

TEST(DeviceFormFactor, DecidesAboutBoardsBannersAndScale) {
    struct Model {
        glm::vec2 screen;
        float dotsPerInch;
        DeviceFormFactor formFactor;
        float bannerRoom;  // in pixels
        float width;       // in canvas units
    };
    // The rooms fit a banner of 50 units of 1/160 inch on phones and 90 on tablets, plus 6 pixels:
    // 420 / 160 * 50 + 6 = 137.25 and 264 / 160 * 90 + 6 = 154.5. The widths fit a canvas that
    // keeps at least 1080 by 1920 units: the tablet matches the height, which gives 1920 * 1620 /
    // 2160 = 1440.
    for (const auto& [screen, dots, formFactor, bannerRoom, width] :
         {Model{{1080, 2400}, 420, DeviceFormFactor::TallPhone, 137.25f, 1080},
          {{750, 1334}, 326, DeviceFormFactor::Phone, 107.875f, 1080},
          {{1620, 2160}, 264, DeviceFormFactor::Tablet, 154.5f, 1440}}) {
        SCOPED_TRACE(screen.y);
        BoardRun run;
        Device::Get().SetDotsPerInch(dots);
        Device::Get().SetScreen(screen);
        SceneObject& canvas = Scenes::Get().Find<GameController>()->Object().AddChild("Canvas");
        canvas.Add<Canvas>();
        SceneObject& scaled = canvas.AddChild("Scaled");
        auto& all = scaled.Add<GameCanvasMatchWidthOrHeight>();
        auto& footer = scaled.AddChild("Footer").Add<UIRect>();
        footer.Object().Add<BannerLayoutAdjuster>({.container = footer});
        Canvas::LayOutAll();
        EXPECT_EQ(GetDeviceFormFactor(), formFactor);
        // The part of the footer above 170 canvas units is the room for the banner. The scale
        // turns it into pixels, because it depends on the dots per inch.
        EXPECT_NEAR((footer.Size().y - 170) * Canvas::Scale(), bannerRoom, 0.01f);
        EXPECT_NEAR(all.Size().x, width, 0.01f);
        EXPECT_NEAR(all.ScreenPoint({1, 1}).y, screen.y, 0.01f);
    }
}

TEST(SplashscreenManager, ShowsTheBoardOfTheDeviceAndFollowsTheProgress) {
    Stage stage;
    SceneObject& root = stage.PlayEmpty();
    SplashscreenManager::Settings parts{.logo = root.AddChild("Logo"), .progressBar = root.AddChild("Bar")};
    for (auto& board : parts.boards) board = root.AddChild("Board");
    auto& bar = parts.progressBar->Add<Image>();
    parts.progress = bar;
    // Copied before the settings are moved into the component, as the loop below still needs the
    // boards.
    const auto boards = parts.boards;
    auto& splash = root.Add<SplashscreenManager>(std::move(parts));
    splash.ShowLogo();
    // The value of the form factor serves as the index of its board, so the order of the boards
    // matters.
    for (std::size_t i = 0; i < boards.size(); ++i)
        EXPECT_EQ(boards[i]->IsSwitchedOn(), i == std::size_t(GetDeviceFormFactor()));
    splash.ShowProgressBar();
    splash.UpdateProgressBar(0.7f);
    stage.Run(0.2);
    // 0.4 after 0.2 s fits a speed of 2 a second, at which 0.7 is reached after 0.35 s. The second
    // run goes past that, so the bar must stop exactly at its target.
    EXPECT_NEAR(bar.Shown(), 0.4f, 0.05f);
    stage.Run(0.3);
    EXPECT_EQ(bar.Shown(), 0.7f);
}

TEST(ProgressBar, FillsOnlyItsPartOfThePicture) {
    Stage stage;
    SceneObject& root = stage.PlayEmpty();
    auto& picture = root.Add<Image>();
    auto& bar = root.Add<ProgressBar>({.fillImage = picture,
                                       .useRemapValue = true,
                                       .minRemapFillAmount = 0.1f,
                                       .maxRemapFillAmount = 0.9f});
    // Progress is limited to 0..1 and then mapped to 0.1..0.9: 0.5 gives 0.1 + 0.5 * 0.8 = 0.5,
    // while 2 and -1 end at the borders.
    for (const auto& [progress, shown] : {std::pair(0.5f, 0.5f), {2, 0.9f}, {-1, 0.1f}}) {
        bar.FillAmount(progress);
        EXPECT_NEAR(picture.Shown(), shown, 1e-6f);
    }
    // The run lasts as long as both times together, so the second animation may wait for the
    // first. If they ran side by side, the longer first one could finish last and leave 0.1.
    bar.FillAmountAnimationSequence(0, 0.2f);
    bar.FillAmountAnimationSequence(1, 0.1f);
    stage.Run(0.3);
    EXPECT_NEAR(picture.Shown(), 0.9f, 1e-6f);
}

TEST(WinScreenFeatureView, HidesARowWithoutFeatures) {
    Stage stage;
    SceneObject& root = stage.PlayEmpty();
    SceneObject &line = root.AddChild("Line"), &row = root.AddChild("Row"),
                &feature = row.AddChild("Feature");
    auto& view = root.Add<WinScreenFeatureView>({.featuresSeparator = line, .featuresHolder = row});
    // The last round checks that a hidden row comes back.
    for (const bool hasFeature : {true, false, true}) {
        feature.SetActive(hasFeature);
        // The view switches itself off after its work, so each round has to enable it again.
        view.SetEnabled(true);
        stage.Frame();
        EXPECT_EQ(line.IsSwitchedOn(), hasFeature);
        EXPECT_EQ(row.IsSwitchedOn(), hasFeature);
        EXPECT_FALSE(view.IsEnabled());
    }
}

// Red for 0.1 s, then blue for 0.2 s.
TEST(TutorialVideoIllustration, LoopsAndSkipsFramesWhenLate) {
    // The length is given explicitly because the clip contains zero bytes, and a view made from
    // the literal alone would end at the first one.
    constexpr std::string_view Clip{
        "\107\111\106\070\071\141\002\000\002\000\360\000\000\377\000\000\000\000\000\041\371\004\000\012"
        "\000\000\000\041\377\013\116\105\124\123\103\101\120\105\062\056\060\003\001\000\000\000\054\000"
        "\000\000\000\002\000\002\000\000\002\002\204\121\000\041\371\004\000\024\000\000\000\054\000\000"
        "\000\000\002\000\002\000\200\000\000\377\000\000\000\002\002\204\121\000\073",
        91};
    Stage stage;
    Window::Get().Open({.size{200, 200}, .isOffscreen = true});
    const std::string file = stage.DataFolder() / "clip.gif";
    // The temporary stream closes at the end of this statement, so the file is complete before the
    // component gets its path.
    std::ofstream(file, std::ios::binary) << Clip;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    SceneObject& film = canvas.AddChild("Film");
    film.Add<UIRect>({.size{200, 200}});
    film.Add<TutorialVideoIllustration>({.clip = file});
    // The times add up to 0.05, 0.15, 0.35, 0.45 and 0.75 s. With a loop of 0.3 s, 0.35 is 0.05 s
    // into the second round and red again. The last step is a whole loop long and has to end on
    // the same blue picture.
    for (const auto& [seconds, isRed] :
         {std::pair(0.05, true), {0.1, false}, {0.2, true}, {0.1, false}, {0.3, false}}) {
        stage.Frame(seconds);
        const Pixels picture = Painter::Get().TakePicture();
        const Pixels::Pixel shown = picture.At(picture.size.x / 2, picture.size.y / 2);
        EXPECT_EQ(shown, isRed ? (Pixels::Pixel{255, 0, 0, 255}) : (Pixels::Pixel{0, 0, 255, 255}))
            << seconds;
    }
}
