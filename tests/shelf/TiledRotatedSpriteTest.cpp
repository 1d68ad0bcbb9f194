/*
 * Draws a sprite whole and again as four tiles, upright and upside down, and compares the two
 * halves of the screenshot pixel by pixel.
 */
#include "shelf/graphics/TiledRotatedSprite.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

// The left half of the screen shows the picture as a whole, the right half its four cells side by side.
TEST(TiledRotatedSprite, CellsTogetherShowTheWholePicture) {
    for (const bool isUpsideDown : {false, true}) {
        Stage stage;
        Window::Get().Open({.size{256, 128}, .isOffscreen = true});
        SceneObject& root = stage.PlayEmpty();
        // The view is 4 units wide and 2 high, so a picture of 2 by 2 units fills one half of the
        // window.
        root.AddChild("Camera").Add<Camera>({.orthographicSize = 1, .background{0, 0, 0, 1}});
        SceneObject& whole = root.AddChild("Whole");
        whole.SetPosition(glm::vec2(-1, 0));
        whole.Add<SpriteRenderer>({.sprite = "marks/hammer_hand",
                                   .size = glm::vec2(2),
                                   .flipX = isUpsideDown,
                                   .flipY = isUpsideDown});
        for (const glm::ivec2 cell :
             {glm::ivec2(0, 0), glm::ivec2(1, 0), glm::ivec2(0, 1), glm::ivec2(1, 1)}) {
            SceneObject& tile = root.AddChild("Tile");
            // Rows of the grid count downwards while y points up, hence the minus: cell (0, 0)
            // lies at (0.5, 0.5), the upper left of the right half. Upside down it moves to (1.5,
            // -0.5), as a half turn also swaps the places of the cells.
            const glm::vec2 place = glm::vec2(cell) - 0.5f;
            tile.SetPosition(glm::vec2(1, 0) + (isUpsideDown ? -1.0f : 1.0f) * glm::vec2(place.x, -place.y));
            tile.Add<TiledRotatedSprite>({.sprite = "marks/hammer_hand", .tiling{2, 2}})
                .SetRotation(isUpsideDown ? 180 : 0);
            tile.Find<TiledRotatedSprite>()->SetGridIndex(glm::vec2(cell));
        }

        const Pixels picture = Painter::Get().TakePicture();
        int different = 0, visible = 0;
        for (int y = 0; y < 128; ++y)
            for (int x = 0; x < 128; ++x) {
                const auto &left = picture.At(x, y), &right = picture.At(x + 128, y);
                visible += left[0] > 0;
                different += std::abs(left[0] - right[0]) > 40;
            }
        // Two black halves would be equal too, so enough of the picture has to be visible. A few
        // pixels may differ, for instance at the seams.
        EXPECT_GT(visible, 1000);
        EXPECT_LT(different, 20);
    }
}
