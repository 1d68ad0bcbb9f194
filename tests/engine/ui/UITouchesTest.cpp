#include "engine/ui/UITouches.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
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
}
