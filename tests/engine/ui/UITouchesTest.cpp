/*
 * Sends made-up touches through a stage and checks which buttons click, which fingers the UI takes
 * from the game and how lists scroll. The fixture builds a canvas with a panel and two buttons,
 * and every button made with AddButton adds to the same clicks, so a test compares the running
 * total and can't see which button it was. The derived fixture puts a scrolling list below the
 * panel. Sizes are in canvas units, which equal pixels on this screen, and y grows upwards.
 */
#include "engine/ui/UITouches.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

// Two buttons side by side on a panel, on a screen of 1080 by 2340 pixels.
class UITouchesTest : public testing::Test {
protected:
    UITouchesTest() : canvas(stage.PlayEmpty().AddChild("Canvas")) {
        canvas.Add<Canvas>();
        SceneObject& panelObject = AddImage(canvas, {.size{800, 400}});
        panel = panelObject.Add<OpacityGroup>();
        left = AddButton(panelObject, -200);
        right = AddButton(panelObject, 200);
    }

    static SceneObject& AddImage(SceneObject& parent, UIRect::Settings rect) {
        SceneObject& object = parent.AddChild("Image");
        object.Add<UIRect>(rect);
        object.Add<Image>();
        return object;
    }
    Button& AddButton(SceneObject& parent, float x) {
        SceneObject& object = AddImage(parent, {.position{x, 0}, .size{200, 100}});
        auto& button = object.Add<Button>();
        button.OnClicked.Subscribe([this] { ++clicks; }).KeepForever();
        return button;
    }

    // The canvas centre is (540, 1170), so the buttons at -200 and 200 have their centres at x =
    // 340 and 740. The panel reaches from y = 970 to 1370, which leaves (540, 200) free.
    static constexpr glm::vec2 OnLeft{340, 1170}, OnRight{740, 1170}, OnPanel{540, 1170}, Beside{540, 200};

    Stage stage;
    SceneObject& canvas;
    Ref<OpacityGroup> panel;
    Ref<Button> left, right;
    int clicks = 0;
};

TEST_F(UITouchesTest, ClickIsPressAndReleaseOnOneButton) {
    stage.Tap(OnLeft);
    EXPECT_EQ(clicks, 1);
    stage.Drag(OnLeft, OnRight, 0.1);
    stage.Drag(Beside, OnRight, 0.1);
    stage.Tap(OnPanel);
    EXPECT_EQ(clicks, 1);

    left->SetInteractable(false);
    stage.Tap(OnLeft);
    EXPECT_EQ(clicks, 1);
    // The right button itself stays interactable; the group above switches it off.
    panel->SetInteractable(false);
    stage.Tap(OnRight);
    EXPECT_EQ(clicks, 1);
}

TEST_F(UITouchesTest, FingerThatBeginsOnTheUiStaysThere) {
    const UITouches& touches = UITouches::Get();
    stage.Press(OnPanel);
    EXPECT_TRUE(touches.IsTaken(0));
    stage.Move(Beside);
    EXPECT_TRUE(touches.IsTaken(0));
    stage.Release();
    EXPECT_TRUE(touches.IsTaken(0)) << "the board may not see the release either";
    stage.Press(Beside);
    EXPECT_FALSE(touches.IsTaken(0));
    stage.Release();

    panel->SetInteractable(false);
    EXPECT_TRUE(UITouches::IsOverUI(OnPanel)) << "what doesn't react still covers the board";
    panel->SetBlocksTouches(false);
    EXPECT_FALSE(UITouches::IsOverUI(OnPanel));

    panel->SetBlocksTouches(true);
    panel->Object().SetScale(0);
    EXPECT_FALSE(UITouches::IsOverUI(OnPanel)) << "what has no size covers nothing";
}

TEST_F(UITouchesTest, OnlyOneOfTwoFingersPresses) {
    // Finger 0 holds the left button, so the press of finger 1 is ignored and the single click
    // comes from the left one.
    stage.Press(OnLeft, 0);
    stage.Press(OnRight, 1);
    stage.Release(1);
    stage.Release(0);
    EXPECT_EQ(clicks, 1);
    stage.Press(OnPanel, 0);
    stage.Press(OnRight, 1);
    stage.Release(1);
    EXPECT_EQ(clicks, 2) << "a resting thumb doesn't block others";
    stage.Release(0);

    stage.Press(OnLeft, 0);
    left->Object().SetActive(false);
    stage.Press(OnRight, 1);
    stage.Release(1);
    EXPECT_EQ(clicks, 3) << "an inactive button doesn't block others";
    stage.Release(0);

    left->Object().SetActive(true);
    left->SetInteractable(false);
    stage.Press(OnLeft, 0);
    stage.Press(OnRight, 1);
    stage.Release(1);
    EXPECT_EQ(clicks, 4) << "nor does a disabled one";
    stage.Release(0);

    struct Stone final : Component, ITouchTarget {};
    panel->Object().Add<Stone>();
    stage.Press(OnPanel, 0);
    stage.Press(OnRight, 1);
    stage.Release(1);
    EXPECT_EQ(clicks, 5) << "what only gives way under a finger is no button";
}

TEST_F(UITouchesTest, ARowScrollsSideways) {
    auto& scroll = canvas.AddChild("Window").Add<UIScroll>(
        {.rect{.position{0, -500}, .size{400, 100}}, .isSideways = true, .givesAtEnds = false});
    SceneObject& row = scroll.Object().AddChild("Row");
    row.Add<UIList>(
        {.rect{.anchorMin{0}, .anchorMax{0, 1}, .pivot{0, 0.5f}}, .direction = UIList::Direction::Right});
    // Five buttons of 200 make a row at least 1000 wide in a window of 400. Their x is left at 0,
    // as the list places them.
    for (int i = 0; i < 5; ++i) AddButton(row, 0);
    stage.Frame();
    const glm::vec2 onWindow = scroll.ScreenPoint({0.5f, 0.5f});
    // A sideways scroll ignores the vertical drag. Of the 150 to the left, more than 100 must
    // arrive; the bound leaves room for the way a finger goes before a drag begins.
    stage.Drag(onWindow, onWindow + glm::vec2(0, 150), 0.2);
    EXPECT_EQ(scroll.Offset(), 0);
    stage.Drag(onWindow, onWindow - glm::vec2(150, 0), 0.2);
    EXPECT_GT(scroll.Offset(), 100);
    EXPECT_EQ(clicks, 0);
    const UIRect& last = *row.Child(4).Find<UIRect>();
    // The last button can't reach the middle without showing a void behind the row, so it stops
    // with its right edge at the window's.
    scroll.ShowInMiddle(last);
    stage.Frame();
    EXPECT_FLOAT_EQ(last.ScreenPoint({1, 0}).x, scroll.ScreenPoint({1, 0}).x);
}

// A scrolling window of 400 by 300 with ten rows. Each is a button 100 high,
// with gaps of 20.
class ListTouchesTest : public UITouchesTest {
protected:
    ListTouchesTest()
        : scroll(canvas.AddChild("Window").Add<UIScroll>({.rect{.position{0, -500}, .size{400, 300}}})) {
        SceneObject& list = scroll.Object().AddChild("List");
        list.Add<UIList>(
            {.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .gap = 20, .margins{10, 10}});
        for (int i = 0; i < 10; ++i) AddButton(list, 0);
        // TopOf and the taps need finished places, so a frame lays the list out first.
        stage.Frame();
    }
    SceneObject& Row(int index) { return scroll.Object().Child(0).Child(index); }
    float TopOf(int row) {
        return scroll.ScreenPoint({0, 1}).y - Row(row).Find<UIRect>()->ScreenPoint({0, 1}).y;
    }

    // The window reaches from y = 520 to 820. The second row begins 10 + 100 + 20 = 130 below its
    // top, so it covers 590 to 690 with its middle at 640.
    static constexpr glm::vec2 OnSecondRow{540, 640};

    UIScroll& scroll;
};

TEST_F(ListTouchesTest, RowsFollowEachOtherAndEndAtTheWindow) {
    EXPECT_FLOAT_EQ(TopOf(0), 10);
    EXPECT_FLOAT_EQ(TopOf(2), 250);
    Row(0).SetActive(false);
    stage.Frame();
    EXPECT_FLOAT_EQ(TopOf(2), 130) << "a hidden row takes no room";
    Row(0).SetActive(true);

    stage.Tap({540, 560});
    EXPECT_EQ(clicks, 1);
    // y = 500 is 320 below the window's top, still within the third row (250 to 350) but outside
    // the window, which is 300 high.
    stage.Tap({540, 500});
    EXPECT_EQ(clicks, 1) << "the third row ends at the window's edge";
    scroll.ShowInMiddle(*Row(5).Find<UIRect>());
    stage.Frame();
    // A row of 100 centred in 300 has (300 - 100) / 2 = 100 above it.
    EXPECT_FLOAT_EQ(TopOf(5), 100);
}

TEST_F(ListTouchesTest, DraggingAButtonScrollsTheList) {
    stage.Press(OnSecondRow);
    stage.Move(OnSecondRow + glm::vec2(0, 20));
    stage.Release();
    EXPECT_EQ(clicks, 1) << "a thumb rolls a little";
    EXPECT_EQ(scroll.Offset(), 0);

    stage.Drag(OnSecondRow, OnSecondRow + glm::vec2(0, 300), 0.2);
    EXPECT_EQ(clicks, 1);
    const float released = scroll.Offset();
    EXPECT_GT(released, 200);
    stage.Run(0.1);
    EXPECT_GT(scroll.Offset(), released + 20) << "it glides on";
    stage.Press(OnSecondRow);
    const float held = scroll.Offset();
    stage.Run(0.2);
    EXPECT_EQ(scroll.Offset(), held) << "a touch stops it";

    stage.Release();

    stage.Press(OnLeft, 1);
    stage.Drag(OnSecondRow, OnSecondRow + glm::vec2(0, 200), 0.1);
    EXPECT_EQ(scroll.Offset(), held) << "the other thumb is busy with a button";
    stage.Release(1);

    // Pulls 900 the other way, past the beginning of the list, so the offset has to spring back to
    // exactly 0.
    stage.Drag(OnSecondRow, OnSecondRow - glm::vec2(0, 900), 0.2);
    EXPECT_TRUE(stage.RunUntil([&] { return scroll.Offset() == 0; }, 3))
        << "it comes back from beyond its end";
}
