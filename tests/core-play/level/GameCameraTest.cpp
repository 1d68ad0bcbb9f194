/*
 * Fits a level into a simulated screen and checks where the camera puts its corners. Each case
 * gets a fresh stage holding a canvas with two bars and two debug rectangles, a camera, and the
 * component under test. After the fit, the known bounds of the level are projected to the
 * viewport, where both axes run from 0 to 1, and compared with the bars and the debug rectangles.
 */
#include "core-play/level/GameCamera.h"

#include "core-play/model/LevelCodec.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>
#include <glm/geometric.hpp>

// The whole board is visible between the bars, as large as possible.
TEST(GameCamera, FitsTheBoardBetweenTheBars) {
    struct Case {
        const char* name;
        glm::vec2 screen;
        float topBar, bottomBar;  // parts of the screen's height
        const char* level;
        // Cell (x, y) spans x to x+1 and y-1 to y, so a full 9 by 5 board reaches from (0, -1) to
        // (9, 4). In 7E00 bits 9 to 14 are set, which are cells 1 to 6 of row 1 on a board 8 wide,
        // hence (1, 0) to (7, 1).
        glm::vec2 lowest, highest;  // visible bounds of floor and dispensers
    };
    const Case cases[] = {
        {"wide board", {1080, 2340}, 0, 0, "v1;g=9,5;e=1FFFFFFFFFFF", {0, -1}, {9, 4}},
        {"high board under a bar", {1080, 2340}, 0.2f, 0, "v1;g=5,13;e=1FFFFFFFFFFFFFFFF", {0, -1}, {5, 12}},
        {"both bars", {1080, 1920}, 0.1f, 0.3f, "v1;g=4,8;e=FFFFFFFF", {0, -1}, {4, 7}},
        {"walls need no room", {1080, 2340}, 0, 0, "v1;g=8,3;e=7E00", {1, 0}, {7, 1}},
        {"a dispenser does", {1080, 2340}, 0, 0, "v1;g=8,3;e=7E00;d=BL@7,1(RE)", {1, 0}, {8, 1}},
        {"wide screen", {2000, 1500}, 0.1f, 0.1f, "v1;g=7,7;e=1FFFFFFFFFFFF", {0, -1}, {7, 6}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Stage stage;
        Device::Get().SetScreen(each.screen);
        SceneObject& root = stage.PlayEmpty();
        SceneObject& canvas = root.AddChild("Canvas");
        canvas.Add<Canvas>();
        const auto addBar = [&](float from, float to) -> UIRect& {
            return canvas.AddChild("Bar").Add<UIRect>({.anchorMin{0, from}, .anchorMax{1, to}});
        };
        Camera& camera = root.AddChild("Camera").Add<Camera>();
        // Both start without height; the fit writes their anchors, which are read back below.
        UIRect &freeArea = addBar(0, 0), &mapArea = addBar(0, 0);
        const LevelData level = LevelCodec::Decode(each.level);
        root.Add<GameCamera>({.camera = camera,
                              .padding = 0,
                              .minOrthographicSize = 0,
                              .topBar = addBar(1 - each.topBar, 1),
                              .bottomBar = addBar(0, each.bottomBar),
                              .debugAvailableArea = freeArea,
                              .debugMapArea = mapArea,
                              .debugLog = true})
            .AdjustCameraToFitGrid(level, BoardContext(level.width, level.height));

        EXPECT_TRUE(stage.HasLogged("[GameCamera] Zoom"));
        const glm::vec2 lowest = camera.WorldToViewport(glm::vec3(each.lowest, 0));
        const glm::vec2 highest = camera.WorldToViewport(glm::vec3(each.highest, 0));
        constexpr float Pixels = 0.02f;  // the camera snaps to whole pixels
        EXPECT_NEAR(lowest.x + highest.x, 1, Pixels);
        EXPECT_NEAR(lowest.y - each.bottomBar, 1 - each.topBar - highest.y, Pixels);
        // One axis must be filled. Without this check a centred board that is far too small would
        // pass.
        const float free = std::min(lowest.x, lowest.y - each.bottomBar);
        EXPECT_NEAR(free, 0, Pixels);

        EXPECT_EQ(freeArea.GetSettings().anchorMin.y, each.bottomBar);
        EXPECT_EQ(freeArea.GetSettings().anchorMax.y, 1 - each.topBar);
        EXPECT_LT(glm::distance(mapArea.GetSettings().anchorMin, lowest), 0.001f);
        EXPECT_LT(glm::distance(mapArea.GetSettings().anchorMax, highest), 0.001f);
    }
}
