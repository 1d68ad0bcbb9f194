/*
 * Checks the width of a fill that is sized by progress, with a layout pass before each reading.
 */
#include "shelf/graphics/ProgressFills.h"

#include "engine/ui/Canvas.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(ProgressFills, KeepTheirRoundEnds) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    SceneObject& bar = canvas.AddChild("Bar");
    bar.Add<UIRect>({.size{300, 40}});
    SceneObject& filling = bar.AddChild("Filling");
    auto& rect = filling.Add<UIRect>({.size{0, 32}});
    auto& fill = filling.Add<SlicedWidthProgressFill>({.fill = rect});
    Canvas::LayOutAll();
    // A hundredth of 300 would be 3, too narrow for round ends, so it becomes 24. Zero stays
    // empty, and 1.5 stops at the full 300.
    for (const auto& [ratio, width] :
         {std::pair(0.0f, 0.0f), {0.01f, 24.0f}, {0.5f, 150.0f}, {1.5f, 300.0f}}) {
        fill.SetProgress(ratio);
        Canvas::LayOutAll();
        EXPECT_EQ(rect.Size(), glm::vec2(width, 32));
    }
}
