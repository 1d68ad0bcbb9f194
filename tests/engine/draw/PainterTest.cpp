/*
 * Draws small scenes into an offscreen window and compares single pixels with the expected
 * colours, which covers sorting, blending, effects and subtrees. Other tests check the camera's
 * conversions and the size and loading of art. Most scenes consist of unit squares at known
 * places, and each check names the rule it stands for. Art is prepared over several frames, so the
 * last tests draw until the atlas has finished.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/draw/Window.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, Black{0, 0, 0, 1};

// A screen of 100 by 100 pixels that shows 10 by 10 units, with the origin in its middle.
class PainterTest : public testing::Test {
protected:
    // The orthographic size is half the height of the view, so a unit is 10 pixels wide.
    PainterTest() : root(stage.PlayEmpty()) {
        Window::Get().Open({.size{100, 100}, .isOffscreen = true});
        root.AddChild("Camera").Add<Camera>({.orthographicSize = 5, .background = Black});
    }

    SpriteRenderer& AddSquare(SceneObject& parent, glm::vec3 position, SpriteRenderer::Settings settings) {
        SceneObject& object = parent.AddChild("Square");
        object.SetPosition(position);
        settings.sprite = "board/floor";
        // Squares are one unit wide unless a test asks for another size, so squares two units
        // apart don't touch.
        if (!settings.size) settings.size = glm::vec2(1);
        return object.Add<SpriteRenderer>(settings);
    }

    static void ExpectColor(const Pixels& picture, glm::vec2 world, Color expected, const char* what) {
        const glm::ivec2 at(Camera::Main()->WorldToScreen(glm::vec3(world, 0)));
        // The screen counts y upwards and the picture counts rows downwards. World (0, 0) is at
        // screen (50, 50) and thus in row 49.
        const Pixels::Pixel& pixel = picture.At(at.x, 99 - at.y);
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(pixel[std::size_t(i)], expected[i] * 255, 2) << what << ", channel " << i;
    }

    // Must stay before root, which is initialised from it.
    Stage stage;
    SceneObject& root;
};

// A smaller z is nearer. In the first three places the square that should win would lose by the
// next rule: the red one at the origin, for example, lies farther away but has the higher order.
TEST_F(PainterTest, NearerObjectsCoverFartherOnes) {
    AddSquare(root, {0, 0, 0}, {.tint = Red, .order = 1});
    AddSquare(root, {0, 0, -5}, {.tint = Green});
    AddSquare(root, {2, 0, 1}, {.tint = Red});
    AddSquare(root, {2, 0, 0}, {.tint = Green});
    AddSquare(root, {2, 0, 1}, {.tint = Blue});
    AddSquare(root, {4, 0, 0}, {.tint = Red, .layer = SortingLayer::Highlight, .order = -1});
    AddSquare(root, {4, 0, 0}, {.tint = Green, .order = 7});
    AddSquare(root, {-2, 0, 0}, {.tint = Red});
    AddSquare(root, {-2, 0, 0}, {.tint = Green});

    const Pixels picture = Painter::Get().TakePicture();
    ExpectColor(picture, {0, 0}, Red, "order before depth");
    ExpectColor(picture, {2, 0}, Green, "depth before age");
    ExpectColor(picture, {4, 0}, Red, "layer before order");
    ExpectColor(picture, {-2, 0}, Green, "the younger one last");
}

TEST_F(PainterTest, ColoursBlendAndEffectsApply) {
    AddSquare(root, {0, 0, 0}, {.tint = WithAlpha(Red, 0.5f)});
    AddSquare(root, {2, 0, 0}, {.tint = Red});
    // Glow adds its light to what is below instead of covering it, so red and green give yellow.
    AddSquare(root, {2, 0, 0}, {.tint = Green, .blend = Blend::Glow});
    AddSquare(root, {-2, 0, 0}, {.tint = Blue}).SetEffects({.clipBelowY = 0});
    AddSquare(root, {-4, 0, 0}, {.tint = Blue}).SetEffects({.flash = 1});

    const Pixels picture = Painter::Get().TakePicture();
    ExpectColor(picture, {0, 0}, {0.5f, 0, 0, 1}, "half clear");
    ExpectColor(picture, {2, 0}, {1, 1, 0, 1}, "light adds up");
    ExpectColor(picture, {-2, 0.25f}, Blue, "above the clip line");
    ExpectColor(picture, {-2, -0.25f}, Black, "below the clip line");
    ExpectColor(picture, {-4, 0}, White, "flash");
}

TEST_F(PainterTest, SubtreeIsOnePictureThatFollowsItsParts) {
    SceneObject& piece = root.AddChild("Piece");
    piece.SetPosition(glm::vec2(1, 0));
    // The parts are drawn opaquely into one picture, which is then faded as a whole. If each part
    // were faded by itself, the red square would show through the green one as (0.25, 0.5, 0).
    auto& whole = piece.Add<SubtreePicture>({.tint = WithAlpha(White, 0.5f)});
    AddSquare(piece, {0, 0, 0}, {.tint = Red});
    SpriteRenderer& top = AddSquare(piece, {0, 0, 0}, {.tint = Green, .order = 1});
    // Wider than the piece, but drawn only within it.
    AddSquare(piece, {0, 0.25f, 0},
              {.tint = Blue, .size = glm::vec2(4, 0.5f), .blend = Blend::Inside, .order = 2});

    Pixels picture = Painter::Get().TakePicture();
    ExpectColor(picture, {1, -0.25f}, {0, 0.5f, 0, 1}, "parts don't shine through each other");
    ExpectColor(picture, {1, 0.25f}, {0, 0, 0.5f, 1}, "inside");
    // The stripe reaches from x = -1 to 3, but the piece covers only 0.5 to 1.5.
    ExpectColor(picture, {2, 0.25f}, Black, "beside the piece");

    whole.SetOpacity(1);
    top.SetTint(Red);
    piece.SetPosition(glm::vec2(-2, 2));
    picture = Painter::Get().TakePicture();
    // Looks just below the middle of the piece, as the blue stripe covers its upper half.
    ExpectColor(picture, {-2, 1.75f}, Red, "a part changed its colour");
    ExpectColor(picture, {1, -0.25f}, Black, "the piece has left");

    // The position is relative to the piece, so the square now lies around (-1, 2), outside the
    // area the piece covered before.
    top.Object().SetPosition(glm::vec2(1, 0));
    picture = Painter::Get().TakePicture();
    ExpectColor(picture, {-1, 1.75f}, Red, "a part moved");
    // Ends the life of the renderer behind top as well, so top must not be used after this.
    top.Object().Destroy();
    picture = Painter::Get().TakePicture();
    ExpectColor(picture, {-1, 1.75f}, Black, "a part is gone");
}

TEST_F(PainterTest, CameraShowsTheWorldOnWholePixels) {
    Camera& camera = *Camera::Main();
    camera.Object().SetPosition(glm::vec2(3.03f, -2));
    camera.SetOrthographicSize(2.3f);  // 21.7 pixels a unit
    // A pixel is now 1 / 20 = 0.05 units, and the camera's x of 3.03 is shown as the nearest whole
    // pixel, 3.05.
    EXPECT_EQ(camera.PixelsPerUnit(), 20);
    const auto isAt = [](auto place, auto expected) { return glm::distance(place, expected) < 1e-5f; };
    EXPECT_TRUE(isAt(camera.ScreenToWorld({50, 50}), glm::vec3(3.05f, -2, 0)));
    // (4.05 - 3.05) * 20 + 50 = 70, and the same for y. The depth of 7 has no influence.
    EXPECT_TRUE(isAt(camera.WorldToScreen({4.05f, -1, 7}), glm::vec2(70, 70)));
    // The view is 100 / 20 = 5 units wide, so its left edge is at 3.05 - 2.5 = 0.55 and its top at
    // -2 + 2.5 = 0.5.
    EXPECT_TRUE(isAt(camera.ViewportToWorld({0, 1}), glm::vec3(0.55f, 0.5f, 0)));
    EXPECT_TRUE(isAt(camera.WorldToViewport({0.55f, 0.5f, 0}), glm::vec2(0, 1)));
}

// Art is drawn again for a size that lasts, but not during touches, when the delay would be felt.
TEST_F(PainterTest, ArtIsDrawnInItsSizeBetweenTouches) {
    const Sprite ball("balls/body");
    // Asks for the art in each frame, for at least four frames and until nothing is being
    // prepared, and returns its width in pixels. The repeated requests are what makes a size last.
    const auto widthAt = [&](float scale) {
        TextureArea area;
        stage.RunUntil([&, frame = 0]() mutable {
            Painter::Get().DrawFrame();
            area = ArtAtlas::Get().AreaFor(ball, scale);
            return ++frame > 3 && !ArtAtlas::Get().IsPreparing();
        });
        return std::lround((area.to.x - area.from.x) * float(area.texture->Size().x));
    };
    EXPECT_EQ(widthAt(1), 128);
    stage.Press({50, 50});
    // The finger is still down, so the old art is kept. After the release the same request gives
    // 1.25 * 128 = 160.
    EXPECT_EQ(widthAt(1.25f), 128);
    stage.Release();
    stage.Frame();
    EXPECT_EQ(widthAt(1.25f), 160);
}

// Decoding a large PNG takes longer than a frame.
TEST_F(PainterTest, PngIsInvisibleUntilItIsLoaded) {
    // Makes the view two units high, so that each glow fills the whole picture.
    Camera::Main()->SetOrthographicSize(1);
    ArtAtlas::Get().KeepPace();
    // The three ways to fill a sprite lie on top of each other, so the black pixel below proves
    // that none of them shows anything too early.
    for (const SpriteFill fill : {SpriteFill::Stretched, SpriteFill::Sliced, SpriteFill::Tiled})
        root.AddChild("Glow").Add<SpriteRenderer>(
            {.sprite = "home/glow", .size = glm::vec2(2), .fill = fill});
    ExpectColor(Painter::Get().TakePicture(), {0, 0}, Black, "at first");
    while (ArtAtlas::Get().IsPreparing()) Painter::Get().DrawFrame();
    ExpectColor(Painter::Get().TakePicture(), {0, 0}, White, "loaded");
}

// At first the subtree borrows the art that was drawn in the size of the other ball.
TEST_F(PainterTest, SubtreeGetsArtInItsOwnSize) {
    const auto addBall = [](SceneObject& parent, float size) {
        parent.AddChild("Ball").Add<SpriteRenderer>({.sprite = "balls/body", .size = glm::vec2(size)});
    };
    addBall(root, 4);
    Painter::Get().DrawFrame();
    SceneObject& subtree = root.AddChild("Subtree");
    subtree.Add<SubtreePicture>();
    addBall(subtree, 3);
    // Draws at least three frames even if nothing is being prepared yet, since the art in the new
    // size isn't requested at once.
    for (int frame = 0; frame < 3 || ArtAtlas::Get().IsPreparing(); ++frame) Painter::Get().DrawFrame();
    // The ball in the subtree is 3 units or 30 pixels wide, from art of 128. The borrowed art
    // would be 40 wide.
    const TextureArea area = ArtAtlas::Get().AreaFor("balls/body", 30.0f / 128);
    EXPECT_EQ(std::lround((area.to.x - area.from.x) * float(area.texture->Size().x)), 30);
}
