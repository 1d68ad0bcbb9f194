/*
 * Draws samples of the graphics on one sheet for a person to look at, and checks when the art of a
 * coming popup is drawn. The first test has no expectations: next hands out labelled places in a
 * grid, each sample fills one, frames run so that moving things develop, and the sheet is saved at
 * the end. The second prepares a template on a canvas while a finger is down and polls until the
 * atlas has finished.
 */
#include "engine/draw/ArtAtlas.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/OpenArcProgressRingGraphic.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

// The result has to be checked by eye: build/pictures/ui_graphics.png.
TEST(GraphicsPictureTest, EffectsAndProgressGraphicsOnOneSheet) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.AddChild("Ground").Add<UIRect>(UIRect::Settings::Filling());
    canvas.Child(0).Add<Image>({.tint = Rgb(0xDEE3F3)});

    int count = 0;
    const auto next = [&](std::string name, glm::vec2 size) -> SceneObject& {
        // Four columns 260 apart and rows 200 apart, measured from the top left corner, so y is
        // negative. The sixth sample has count = 5, which gives 150 + 260 * 1 = 410 and -110 - 200
        // * 1 = -310. Integer division picks the row.
        const glm::vec2 at{150 + 260 * (count % 4), -110 - 200 * (count / 4)};
        ++count;
        const auto place = [at](glm::vec2 from, glm::vec2 size) {
            return UIRect::Settings{.anchorMin{0, 1}, .anchorMax{0, 1}, .position = at + from, .size = size};
        };
        SceneObject& label = canvas.AddChild("Label");
        label.Add<UIRect>(place({0, -82}, {250, 30}));
        label.Add<UIText>({.text = std::move(name), .size = 22, .tint = Rgb(0x3A4189)});
        SceneObject& object = canvas.AddChild("Sample");
        object.Add<UIRect>(place({0, 0}, size));
        return object;
    };

    struct Effect {
        const char* name;
        GraphicEffects effects;
    };
    // Each entry changes one or two settings of the same button, so that it can be compared with
    // the plain one at the start.
    for (const auto& [name, effects] :
         {Effect{"plain", {}}, Effect{"saturation 0", {.saturation = 0}},
          Effect{"overlay", {.overlay{1, 1, 1, 0.35f}}}, Effect{"flash", {.overlay{0.9f, 0.2f, 0.3f, 0.7f}}},
          Effect{"outline", {.outline = Rgb(0x6F7CD6)}}, Effect{"sweep 0.5", {.sweep = 0.5f}},
          Effect{"dissolve 0.4", {.dissolve = 0.4f}},
          Effect{"fill 0.6, pulse", {.shown = 0.6f, .pulse = 1}}}) {
        next(name, {210, 110})
            .Add<Image>({.sprite = "hud/button_body", .tint = Rgb(0xFFC634), .fill = SpriteFill::Sliced})
            .SetEffects(effects);
    }
    for (const auto& [name, effects] : {Effect{"outline", {.outline = Rgb(0xE8304F), .outlineWidth = 10}},
                                        Effect{"dissolve 0.6", {.dissolve = 0.6f}}})
        next(name, {120, 120})
            .Add<Image>({.sprite = "ui/icon_gear", .keepsAspect = true})
            .SetEffects(effects);
    next("round corners", {210, 110})
        .Add<Image>({.tint = Rgb(0x6F7CD6)})
        .SetEffects({.outline = White, .cornerRadius = 40});
    next("outline, half clear", {210, 110})
        .Add<Image>({.tint = Rgb(0x6F7CD6, 0.5f)})
        .SetEffects({.outline = White, .cornerRadius = 40});

    using Ring = OpenArcProgressRingGraphic::Settings;
    // A ring with the defaults comes first, then a half one, one that has barely begun and has no
    // gap, and a full one that runs the other way.
    for (const Ring& ring : {Ring{}, Ring{.progress = 0.5f, .radius = 1, .thickness = 20, .outlineWidth = 4},
                             Ring{.progress = 0.02f, .gap = 0, .gapAt = 90},
                             Ring{.progress = 1, .thickness = 30, .isClockwise = false}})
        next("ring", {130, 130}).Add<OpenArcProgressRingGraphic>(ring);

    SceneObject& line = next("line on a canvas", {100, 100}).AddChild("Line");
    // The points are given in small units, and the scale brings them to canvas size: 0.7 * 128 =
    // 89.6. It sits on a child, which leaves the sample's own rectangle unscaled.
    line.SetScale(128);
    line.Add<LineRenderer>({.points{{-0.7f, -0.3f}, {0, 0.4f}, {0.7f, -0.3f}},
                            .width = 0.3f,
                            .tint = Rgb(0x143DAA),
                            .layer = SortingLayer::OnCanvas});
    next("text", {230, 100})
        .Add<UIText>({.text = "Sweep", .size = 60, .tint = Rgb(0x143DAA)})
        .SetEffects({.sweep = 0.5f});

    SceneObject& window = next("clipped, scrolled", {200, 110});
    window.Find<UIRect>()->Object().AddChild("Scroll").Add<UIScroll>({.rect = UIRect::Settings::Filling()});
    SceneObject& list = window.Child(0).AddChild("List");
    list.Add<UIList>({.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .gap = 10});
    // Six rows of 50 with five gaps of 10 take 350, more than the 110 of the window, so there is
    // something to clip and scroll.
    for (int i = 0; i < 6; ++i) {
        SceneObject& row = list.AddChild("Row");
        row.Add<UIRect>({.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{0, 50}});
        row.Add<Image>({.tint = Rgb(0x55A8FF)});
    }
    const auto addSquare = [](SceneObject& to, glm::vec2 at, Color tint) -> SceneObject& {
        SceneObject& square = to.AddChild("Square");
        square.Add<UIRect>({.position = at, .size{70, 70}});
        square.Add<Image>({.tint = tint});
        return square;
    };
    SceneObject& lifted = next("red lifted, yellow in a canvas", {200, 110});
    // Red is added first and would lie under the others, but its order of 5 is above the 2 of the
    // inner canvas, so it belongs on top.
    addSquare(lifted, {-30, 0}, Rgb(0xDC1038)).Add<CanvasOrder>({.order = 5});
    addSquare(lifted, {0, 20}, Rgb(0x2360C8, 0.8f));
    SceneObject& inner = lifted.AddChild("Canvas");
    inner.Add<Canvas>({.order = 2});
    addSquare(inner, {30, -10}, Rgb(0xFFE35A, 0.8f));
    next("dots", {230, 60})
        .Add<UIText>({.text = "This is too long for two lines, however one turns it",
                      .size = 30,
                      .tint = Rgb(0x3A4189),
                      .maxSize{230, 60}});

    SceneObject& tilted = next("tilted, without steps", {180, 80});
    tilted.SetRotation(6);
    tilted.Add<Image>({.sprite = "hud/button_body", .tint = Rgb(0x6F7CD6), .fill = SpriteFill::Sliced});
    next("cell of a sheet", {100, 100}).Add<Image>({.sprite = "ui/flag_en", .cell{0.5f, 0.5f, 1, 1}});
    SceneObject& sparks = next("particles, faded", {200, 110});
    // The group sits on the parent, so the picture shows whether fading reaches the particles of a
    // child.
    sparks.Add<OpacityGroup>({.opacity = 0.5f});
    SceneObject& source = sparks.AddChild("Sparks");
    source.SetScale(128);
    source.Add<ParticleSystem>({.sprites{"hud/star"},
                                .bursts{{0, 12}},
                                .speed = 1.5f,
                                .size = 0.25f,
                                .gravity{0, -2},
                                .layer = SortingLayer::OnCanvas});
    SceneObject& comet = next("trail", {200, 110}).AddChild("Comet");
    comet.SetScale(128);
    comet.Add<TrailRenderer>(
        {.seconds = 1, .width = 0.3f, .tint = Rgb(0xF0700F), .layer = SortingLayer::OnCanvas});
    // One frame per step, since a trail grows from where the object is in successive frames. x
    // runs from -90 to -90 + 9 * 19 = 81. The same frames let the sparks fly.
    for (int i = 0; i < 20; ++i) {
        comet.SetPosition(glm::vec2(-90 + 9 * i, 40 * std::sin(float(i) / 4)));
        stage.Frame();
    }

    stage.Frame();
    // Scrolled only now, when the frames above have laid out the list.
    window.Child(0).Find<UIScroll>()->SetOffset(30);
    stage.SavePicture("ui_graphics");
}

TEST(GraphicsPictureTest, UpcomingArtIsDrawnOnlyWhileTheFingerRests) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    Window::Get().Open({.size{100, 100}, .isOffscreen = true});
    const Template popup{"Popup", [](SceneObject& root) {
                             root.Add<UIRect>({.size{200, 200}});
                             root.Add<Image>({.sprite = "ui/icon_gear"});
                         }};
    // Draws a frame before asking, so each poll lets the painter go on with the art.
    const auto isDone = [] {
        Painter::Get().DrawFrame();
        return !ArtAtlas::Get().IsPreparing();
    };
    stage.Press({100, 100});
    Canvas::Prepare(popup, canvas, nullptr);
    // The art isn't finished within 0.3 s of the press. The second wait succeeds with the finger
    // still down, because it hasn't moved.
    EXPECT_FALSE(stage.RunUntil(isDone, 0.3));
    EXPECT_TRUE(stage.RunUntil(isDone));
    stage.Release();
    EXPECT_EQ(canvas.ChildCount(), 0);

    Canvas::Prepare(popup, canvas, nullptr);
    EXPECT_TRUE(isDone()) << "it is already there in this size";
}
