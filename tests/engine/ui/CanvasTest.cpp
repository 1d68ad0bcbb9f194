/*
 * Lays out rectangles on several screen sizes and compares their corners in screen pixels, then
 * checks that a moved object keeps its new place and that one failing rectangle doesn't stop the
 * layout. Positions are read only after LayOutAll.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/Device.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(CanvasTest, RectanglesKeepTheirPlaceOnEveryScreen) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    const auto add = [](SceneObject& parent, UIRect::Settings settings) -> UIRect& {
        return parent.AddChild("Rect").Add<UIRect>(settings);
    };
    // A bar along the top edge, and a button at its right end.
    const UIRect& bar = add(canvas, {.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}, .size{-80, 200}});
    UIRect& button =
        add(bar.Object(), {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .pivot{1, 0.5f}, .size{100, 100}});
    const UIRect& safe = canvas.AddChild("Safe").Add<SafeArea>();

    struct Case {
        glm::vec2 screen, barBegin, buttonBegin;
    };
    // On 1080 by 2340, the bar is 80 narrower than the screen and begins at 80 / 2 = 40 and 2340 -
    // 200 = 2140. The button begins at 1040 - 100 = 940 and 2240 - 50 = 2190. The screen of half
    // the size halves all of this, while the square one keeps the full sizes.
    for (const Case& on :
         {Case{{1080, 2340}, {40, 2140}, {940, 2190}}, Case{{540, 1170}, {20, 1070}, {470, 1095}},
          Case{{1920, 1920}, {40, 1720}, {1780, 1770}}}) {
        Device::Get().SetScreen(on.screen, {{0, 100}, on.screen - glm::vec2(0, 300)});
        Canvas::LayOutAll();
        EXPECT_EQ(bar.ScreenPoint({0, 0}), on.barBegin);
        EXPECT_EQ(button.ScreenPoint({0, 0}), on.buttonBegin);
        EXPECT_EQ(safe.ScreenPoint({0, 0}), glm::vec2(0, 100));
        EXPECT_EQ(safe.ScreenPoint({1, 1}), on.screen - glm::vec2(0, 200));
    }

    button.Object().SetWorldPosition(glm::vec2(300, 300));
    Canvas::LayOutAll();
    EXPECT_EQ(button.ScreenPoint({1, 0.5f}), glm::vec2(300, 300)) << "moving the object moves its rectangle";
}

TEST(CanvasTest, BrokenRectangleLeavesTheOthersInPlace) {
    struct Broken final : UIRect {
        using UIRect::UIRect;
        void LayOut(const Room&) override { throw std::runtime_error("no room"); }
    };
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.AddChild("Broken").Add<Broken>();
    const UIRect& intact = canvas.AddChild("Intact").Add<UIRect>({.size{100, 100}});
    stage.ExpectError("no room");
    Canvas::LayOutAll();
    EXPECT_EQ(intact.Size(), glm::vec2(100, 100));
}
