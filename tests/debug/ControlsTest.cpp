#include "debug/controls/TabView.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

namespace {

class DebugControls : public testing::Test {
protected:
    DebugControls() : root(stage.PlayEmpty().AddChild("Canvas").Add<Canvas>().Object().AddChild("Root")) {
        root.Add<UIRect>({.size{360, 780}});
        root.SetScale(3);
    }

    void Tap(SceneObject& object) {
        Canvas::LayOutAll();
        stage.Tap(object.Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    }
    void TapText(std::string_view text) {
        for (auto* found : Scenes::Get().FindAll<UIText>())
            if (found->Text() == text) return Tap(found->Object());
        ADD_FAILURE() << "Nothing says " << text;
    }

    Stage stage;
    SceneObject& root;
};

}  // namespace

TEST_F(DebugControls, TabsShowOnePageEach) {
    TabView& tabs = TabView::Add(root, UIRect::Settings::Filling());
    SceneObject& first = tabs.AddPage("First");
    SceneObject& second = tabs.AddPage("Second");
    TapText("Second");
    EXPECT_EQ(tabs.Current(), 1);
    EXPECT_FALSE(first.IsActive());
    EXPECT_TRUE(second.IsActive());
    stage.SavePicture("debug-controls");
}
