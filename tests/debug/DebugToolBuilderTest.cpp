/*
 * Builds debug tools with the chained builder, puts them into a column on an empty stage and
 * touches them to see which callbacks fire. Reports are gathered in one string, so their order and
 * number are checked together.
 */
#include "debug/overlay/DebugToolBuilder.h"

#include "debug/DebugRoot.h"
#include "debug/controls/DebugKit.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"
#include "ui-framework/kit/ToggleSwitchView.h"

#include <gtest/gtest.h>

TEST(DebugToolBuilder, SortsGroupsAndReportsInput) {
    Stage stage;
    std::string told;
    int asked = 0;
    DebugToolBuilder tools;
    // Naming Board a second time continues that group, which ends up with two tools. Late comes
    // last for its order of 1, and Active precedes Board although it was added later.
    tools.Group("Late", "Tab", 1)
        .AddInfo("Frames", [&] { return fmt::format("frame {}", ++asked); })
        .Group("Board", "Tab")
        .AddToggle(
            "Sound", [&](bool isOn) { told += isOn ? "on " : "off "; }, true)
        .Group("Active", "Tab")
        .AddDropdown(
            "Theme", {"wood", "glass", "ice"},
            [&](int index, const std::string& option) { told += fmt::format("{}:{} ", index, option); }, 7)
        .Group("Board", "Tab")
        .AddToggle("Music", [](bool) {});

    SceneObject& column = DebugKit::AddColumn(AddDebugRoot(stage.PlayEmpty(), "Tools", 0), 8);
    std::string order;
    for (const auto& group : tools.Groups()) {
        order += fmt::format("{}:{} ", group.name, group.tools.size());
        for (const auto& add : group.tools) add(column);
    }
    EXPECT_EQ(order, "Active:1 Board:2 Late:1 ");

    const auto tap = [&](const UIRect& rect) {
        Canvas::LayOutAll();
        stage.Tap(rect.ScreenPoint({0.5f, 0.5f}));
    };
    const auto tapText = [&](std::string_view words) {
        for (auto* text : column.FindAllBelow<UIText>())
            if (text->Text() == words) return tap(*text->Object().Find<UIRect>());
        ADD_FAILURE() << words;
    };
    EXPECT_EQ(told, "") << "what they begin with is no news";
    // The first toggle in the column is Sound, which begins switched on, so the touch reports off.
    tap(*column.FindBelow<ToggleSwitchView>()->Object().Find<UIRect>());
    tapText("ice");  // index 7 is clamped to the last option
    tapText("glass");
    // Neither this tap nor the last one may report anything, as glass is already chosen.
    tapText("glass");
    stage.SavePicture("cheats/tools");
    tapText("glass");
    EXPECT_EQ(told, "off 1:glass ");
    // The info text has to be asked for repeatedly while the stage runs, not just once when it is
    // built.
    EXPECT_GT(asked, 3);
}
