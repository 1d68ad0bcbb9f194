/*
 * Checks the animations of the shelf against one table of presets: how long they take, whether
 * they know it before they play, and how they look on sheets of pictures. Tests of single
 * animations follow, which deal with interruptions, repeated shows and objects that are switched
 * off. Most of these build a canvas, switch it on and let the stage run, since an animation moves
 * with the frames.
 */
#include "shelf/animation/CurvePresets.h"
#include "shelf/animation/FlyBezierSequence.h"
#include "shelf/animation/UIAnimBanner.h"
#include "shelf/animation/UIAnimBeatBanner.h"
#include "shelf/animation/UIAnimChestAnimator.h"
#include "shelf/animation/UIAnimCollectableRise.h"
#include "shelf/animation/UIAnimDLComeback.h"
#include "shelf/animation/UIAnimFadeScalePosY.h"
#include "shelf/animation/UIAnimFlipBook.h"
#include "shelf/animation/UIAnimGemBrilliance.h"
#include "shelf/animation/UIAnimLoopSequence.h"
#include "shelf/animation/UIAnimPapyrus.h"
#include "shelf/animation/UIAnimPathPiece.h"
#include "shelf/animation/UIAnimShowHold.h"
#include "shelf/animation/UIAnimSlideInOut.h"
#include "shelf/animation/UIAnimSquashJump.h"
#include "shelf/animation/UIAnimTextBend.h"
#include "shelf/animation/UIAnimTextPulse.h"
#include "shelf/animation/UIAnimToggle.h"
#include "shelf/animation/UIAnimTooltipFloat.h"
#include "shelf/animation/UITweenColor.h"
#include "shelf/animation/UITweenComposer.h"
#include "shelf/animation/UITweenRotate.h"
#include "shelf/graphics/CurvedText.h"
#include "shelf/graphics/HorizontalCapsuleProgressGraphic.h"
#include "shelf/graphics/ImageOutline.h"
#include "ui-framework/AnimationPresets.h"

// Each entry has a name, a function that builds the animation in a given place, and four times:
// the declared length of the show, when its end is reached, and the same two for the hide. Never
// stands for an end that isn't reached, as with the looping rotation. The list is built at the
// first call and shared by several tests, so the functions capture nothing and can be used for one
// place after another.
static const std::vector<Preset>& Presets() {
    static const std::vector<Preset> presets{
        {"Rotate", On<UITweenRotate>(), 0.3f, 0.3f, 0.3f, 0.3f},
        {"Rotate, looping", On<UITweenRotate>({.angle = 360, .loops = true}), 0.3f, Never, 0.3f, 0.3f},
        {"Color",
         [](SceneObject& place) -> UIAnimBase& {
             // The tween sits on the same object as the Image that it colours, so the target is
             // looked up there.
             SceneObject& box = AddBox(place);
             return box.Add<UITweenColor>({.target = box.Find<Image>(), .color = Rgb(0xffd040)});
         },
         0.15f, 0.15f, 0.15f, 0.15f},
        {"Composer",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& box = AddBox(place);
             // The composer plays the tweens of its own object in turn: 0.3 for the scale, 0.2 for
             // the colour and 0.5 for the rotation make 1. The end is reported at 0.5, when the
             // last one starts. The hide runs backwards with a scale of 0.2: 0.9 in all, reported
             // at 0.7.
             auto& composer = box.Add<UITweenComposer>({.mode = UITweenComposer::Mode::Sequential});
             box.Add<UITweenScale>();
             box.Add<UITweenColor>({.target = box.Find<Image>(), .seconds = 0.2f});
             box.Add<UITweenRotate>({.seconds = 0.5f});
             return composer;
         },
         1, 0.5f, 0.9f, 0.7f},
        {"Stagger",
         [](SceneObject& place) -> UIAnimBase& {
             // The second box gets no tween and has to be passed over. The other four start 0.06
             // apart, so the last one starts at 0.18 and the show takes 0.18 + 0.3 = 0.48.
             for (const Ref<SceneObject>& box : AddRow(place, 5))
                 if (box->SiblingIndex() != 1) box->Add<UITweenScale>();
             return place.Add<UITweenStagger>();
         },
         0.48f, 0.18f, 0.38f, 0.18f},
        {"SlideInOut",
         [](SceneObject& place) -> UIAnimBase& {
             return place.Add<UIAnimSlideInOut>({.targets = AddRow(place, 3), .offset = 100});
         },
         0.64f, 0.56f, 0.54f, 0.46f},
        {"ShowHold", On<UIAnimShowHold>(), 2.1f, 0.35f, 0.25f, 0.25f},
        {"ChestAnimator",
         [](SceneObject& place) -> UIAnimBase& {
             // The animator gets a finished chest view and drives it from outside, as it isn't
             // part of the chest itself.
             return place.Add<UIAnimChestAnimator>(
                 {.chest = AddChestView(place, "level", {.size{150, 150}})});
         },
         1.92f, 1.92f, 0, 0},
        {"BeatBanner",
         [](SceneObject& place) -> UIAnimBase& {
             // The same glow serves as the part that pops up and as the part that rotates.
             SceneObject& ground = AddBox(place, {220, 90}, Rgb(0x8090c0));
             SceneObject& glow = AddBox(place, glm::vec2(110), Rgb(0xffe080));
             SceneObject& box = AddBox(place, glm::vec2(60));
             return place.Add<UIAnimBeatBanner>(
                 {.background = ground, .glow = glow, .box = box, .rotating = glow});
         },
         2.7725f, 2.7725f, 0.2925f, 0.2925f},
        {"BeatBanner, no glow",
         [](SceneObject& place) -> UIAnimBase& {
             // Background, glow and the rotating part may be left out; the box alone is enough.
             SceneObject& box = AddBox(place, glm::vec2(60));
             return place.Add<UIAnimBeatBanner>({.box = box, .glowPop{.isOn = false}, .holdSeconds = 1});
         },
         1.74f, 1.74f, 0.26f, 0.26f},
        {"FadeScalePosY",
         On<UIAnimFadeScalePosY>({.fadeIn = {.isOn = true},
                                  .fadeOut = {.isOn = true, .seconds = 0.2f},
                                  .moveIn = {.y{{{0, -60}, {1, 0}}}, .delay = 0.1f},
                                  .scaleIn = {.isOn = true}}),
         0.5f, 0.5f, 0.2f, 0.2f},
        {"Papyrus",
         [](SceneObject& place) -> UIAnimBase& {
             // The row is built inside the papyrus, so its boxes are children of the object whose
             // width changes.
             SceneObject& papyrus = AddBox(place, {200, 90}, Rgb(0xe8d8a0));
             return place.Add<UIAnimPapyrus>(
                 {.papyrus = papyrus, .children = AddRow(papyrus, 4), .closedWidth = 20, .openWidth = 240});
         },
         0.7f, 0.85f, 0.79f, 0.79f},
        {"PathPiece",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& path = AddBox(place, {140, 20}, Rgb(0x909090));
             SceneObject& white = AddBox(place, glm::vec2(30), White, {90, 40});
             SceneObject& cyan = AddBox(place, glm::vec2(30), Rgb(0x20c0d0), {90, -40});
             return place.Add<UIAnimPathPiece>({.arrowWhite = white, .path = path, .arrowCyan = cyan});
         },
         0.9f, 0.9f, 0, Never},
        {"CollectableRise",
         [](SceneObject& place) -> UIAnimBase& {
             // The trigger lies 120 above the box. The end is reached after 1.25 seconds, well
             // before the declared 4.
             SceneObject& trigger = AddBox(place, {200, 4}, Rgb(0xc04040), {0, 60});
             // By default the box might be gone at the end of its rise; keeping it lets the
             // measurement and the pictures go on using it.
             auto& rise = AddBox(place, glm::vec2(50), Rgb(0x40a040), {0, -60})
                              .Add<UIAnimCollectableRise>(
                                  {.trigger = trigger, .speed = 500, .destroyOnComplete = false});
             return rise;
         },
         4, 1.25f, 0, Never},
        {"GemBrilliance",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& rays = AddBox(place, {150, 30}, Rgb(0xffe080));
             SceneObject& gem = AddBox(place, glm::vec2(70));
             SceneObject& additive = AddBox(place, glm::vec2(70), Rgb(0xa0d0ff));
             SceneObject& glow = AddBox(place, glm::vec2(30), White);
             return place.Add<UIAnimGemBrilliance>(
                 {.topGlow = glow, .additiveGem = additive, .gem = gem, .rays = rays});
         },
         1, 1, 0, 0},
        {"DLComeback",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& buttons = AddBox(place, {200, 50});
             return place.Add<UIAnimDLComeback>(
                 {.buttons = buttons, .text = AddBox(place, {160, 20}), .distance = 100});
         },
         0.65f, 0.65f, 0, 0},
        {"TooltipFloat", On<UIAnimTooltipFloat>(), 0.6f, 0.6f, 0.6f, 0.6f},
        {"Banner",
         [](SceneObject& place) -> UIAnimBase& {
             // The parts are added from back to front, as later siblings are drawn over earlier
             // ones.
             SceneObject& ground = AddBox(place, {220, 90}, Rgb(0x8090c0));
             SceneObject& beat = AddBox(place, glm::vec2(110));
             SceneObject& glow = AddBox(place, glm::vec2(60), Rgb(0xffe080));
             SceneObject& text = AddBox(place, {100, 20}, White);
             return place.Add<UIAnimBanner>({.background = ground,
                                             .beat = beat,
                                             .glow = glow,
                                             .text = text,
                                             .beatScale{{{0, 0.5f}, {1, 1}}},
                                             .textLift{{{0, 40}, {1, 0}}}});
         },
         3.9f, 3.9f, 0.6f, 0.6f},
        {"Toggle", On<UIAnimToggle>(), 0.25f, 0.25f, 0.25f, 0.25f},
        {"SquashJump",
         [](SceneObject& place) -> UIAnimBase& {
             return place.Add<UIAnimSquashJump>({.target = AddBox(place)});
         },
         0, Never, 0, 0},
        {"LoopSequence",
         [](SceneObject& place) -> UIAnimBase& {
             // The elements are collected in the order of the row, each with a scale of a half at
             // rest.
             std::vector<UIAnimLoopSequence::Element> elements;
             for (const Ref<SceneObject>& box : AddRow(place, 3))
                 elements.push_back({.target = box, .restScale = 0.5f});
             return place.Add<UIAnimLoopSequence>({.elements = elements});
         },
         0.75f, 0.75f, 0.5f, 0.5f},
        {"TextBend, once", OnText<UIAnimTextBend>({.mode = UIAnimTextBend::Mode::OneShot}), 0.4f, 0.4f, 0.4f,
         0.4f},
        {"TextBend, wave", OnText<UIAnimTextBend>({.mode = UIAnimTextBend::Mode::LoopWave}), 0, 0, 0, 0},
        {"TextBend, circle", OnText<UIAnimTextBend>({.shape = UIAnimTextBend::Shape::Radial, .radius = 130}),
         0, 0, 0, 0},
        {"TextPulse",
         [](SceneObject& place) -> UIAnimBase& {
             // The text and its animation share one object, so the UIText is found on the object
             // itself.
             SceneObject& text = AddText(place);
             return text.Add<UIAnimTextPulse>({.text = text.Find<UIText>()});
         },
         0, Never, 0, 0},
    };
    return presets;
}

TEST(ShelfAnimation, PresetsTakeTheirDeclaredDuration) {
    // Plays the presets and compares them with the four times of the table.
    ExpectLengths(Presets());
}

// Callers plan with the durations of objects that have never been active.
TEST(ShelfAnimation, PresetsKnowTheirDurationBeforeTheyPlay) {
    Stage stage;
    // The canvas isn't switched on in this test, so the animations have to compute their durations
    // from their settings alone.
    SceneObject& canvas = AddCanvas(stage);
    for (const Preset& preset : Presets()) {
        if (preset.name == "Composer" || preset.name == "Stagger") continue;  // they depend on other objects
        // Names the preset in the message if one of the comparisons below fails.
        SCOPED_TRACE(preset.name);
        const UIAnimBase& anim = preset.make(canvas);
        // Durations are sums of floats, so a small difference is allowed.
        EXPECT_NEAR(anim.ShowDuration(), preset.showDuration, 1e-4);
        EXPECT_NEAR(anim.HideDuration(), preset.hideDuration, 1e-4);
    }
}

TEST(ShelfAnimation, PictureOfAllPresets) {
    // These have no show and hide to measure and so can't be in the table. They join the sheets as
    // plain samples, and the test body itself compares nothing.
    std::vector<Sample> others{
        {"FlipBook",
         [](SceneObject& place) {
             SceneObject& book = AddBox(place, glm::vec2(110), White);
             book.Find<Image>()->SetSprite("ui/no_internet");
             book.Add<UIAnimFlipBook>({.framesPerSecond = 4});
         }},
        {"Outline",
         [](SceneObject& place) {
             SceneObject& picture = AddBox(place, glm::vec2(110), White);
             picture.Find<Image>()->SetSprite("ui/no_internet");
             picture.Add<ImageOutline>();
         }},
        {"Curved text", [](SceneObject& place) { AddText(place).Add<CurvedText>(); }},
        {"Circular text", [](SceneObject& place) { AddText(place).Add<CircularText>({.radius = 130}); }}};
    using Bar = HorizontalCapsuleProgressGraphic::Settings;
    // The bars cover the edges of the shape: empty, full, nearly empty and nearly full, filled
    // from the right, and with an orb at one end, both or none. Each sample captures its bar by
    // value, since it is built after this loop has ended.
    for (const Bar& bar :
         {Bar{.thickness = 40, .outlineWidth = 6}, Bar{.progress = 0.05f, .thickness = 40, .outlineWidth = 6},
          Bar{.fillsFromRight = true, .thickness = 40},
          Bar{.progress = 0.5f, .thickness = 30, .outlineWidth = 5, .leftOrb = 40, .rightOrb = 40},
          Bar{.progress = 0.1f, .thickness = 30, .outlineWidth = 5, .leftOrb = 40},
          Bar{.progress = 0.95f, .thickness = 30, .outlineWidth = 5, .rightOrb = 40},
          Bar{.progress = 1, .fillsFromRight = true, .thickness = 30, .outlineWidth = 5, .rightOrb = 40},
          Bar{.progress = 0}})
        others.push_back({"Bar", [bar](SceneObject& place) {
                              SceneObject& object = place.AddChild("Bar");
                              object.Add<UIRect>({.size{230, 110}});
                              object.Add<HorizontalCapsuleProgressGraphic>(bar);
                          }});
    SaveSheets("shelf", Presets(), others);
}

TEST(ShelfAnimation, AFlightEndsAtItsTarget) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& corner = AddBox(canvas, glm::vec2(50), White, {-200, 300});
    // The target is a child of another box: (-200, 300) plus (30, 40) is (-170, 340) on the
    // canvas, where the flight has to end.
    auto& target = *AddBox(corner, glm::vec2(80), White, {30, 40}).Find<UIRect>();
    auto& flying = *AddBox(canvas).Find<UIRect>();
    // Starts at half size to show that the flight also takes on the scale of its target.
    flying.Object().SetScale(0.5f);
    canvas.SetActive(true);
    stage.Run(0.1);
    bool hasArrived = false;
    // The flight takes 0.5 seconds: it is still on its way after 0.25 and has arrived by 0.6.
    FlyBezierSequence(flying, target, 100, 0.5f).OnComplete([&] { hasArrived = true; });
    stage.Run(0.25);
    EXPECT_FALSE(hasArrived);
    stage.Run(0.35);
    EXPECT_TRUE(hasArrived);
    EXPECT_EQ(flying.Position(), glm::vec2(-170, 340));
    EXPECT_EQ(flying.Object().Scale(), glm::vec2(1));
}

TEST(ShelfAnimation, CurvesMatchTheirNames) {
    // The count is fixed here, so adding or removing a preset means changing this number, too.
    EXPECT_EQ(CurvePresets().size(), 50u);
    EXPECT_FLOAT_EQ(PresetEase("Scale Subtle (0.92→1)")(0), 0.92f);
    // Some curves leave the range from 0 to 1 on purpose, so a user of them must not clamp: this
    // one passes its goal before it settles, and the next one first goes back.
    EXPECT_GT(PresetEase("Popup In (Overshoot)")(0.7f), 1);
    EXPECT_LT(PresetEase("Anticipation")(0.3f), 0);
    EXPECT_GT(PresetEase("Ease Out (Decelerate)")(0.3f), 0.6f);
    // Curves end at 1, so that what they move arrives exactly. "Wobble" is the exception and ends
    // at a half.
    for (const CurveEntry& preset : CurvePresets())
        EXPECT_FLOAT_EQ(preset.curve.At(1), preset.name == "Wobble" ? 0.5f : 1) << preset.name;
    // A misspelt name throws instead of giving some default curve.
    EXPECT_THROW(PresetEase("Boing"), std::logic_error);
    // The first two arguments are the values at the ends of the range, so the curve reaches 0.2 at
    // time 1.
    EXPECT_FLOAT_EQ(BezierRange(1, 0.2f, 0.25f, 0.1f, 0.25f, 1).At(1), 0.2f);
}

TEST(ShelfAnimation, CollectableStartsEachRiseUpright) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& trigger = AddBox(canvas);
    SceneObject& box = AddBox(canvas);
    // The box has to outlast its first rise, because it is shown a second time.
    auto& rise = box.Add<UIAnimCollectableRise>({.trigger = trigger, .destroyOnComplete = false});
    canvas.SetActive(true);
    rise.Show();
    stage.Run(0.3);
    // The state is already Visible while the box is still tilted.
    EXPECT_EQ(rise.CurrentState(), AnimState::Visible);
    EXPECT_GT(std::abs(box.Rotation()), 1);
    // Showing again sets the rotation back at once, before any frame runs. Otherwise the next rise
    // would begin with the tilt of the last one.
    rise.Show();
    EXPECT_EQ(box.Rotation(), 0);
}

TEST(ShelfAnimation, ToggleEndsInItsNewLookEvenWhenDisabled) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& toggled = AddBox(canvas);
    auto& toggle = toggled.Add<UIAnimToggle>();
    int changes = 0;
    const Subscription finished = toggle.OnTransitionFinished.Subscribe([&] { ++changes; });
    canvas.SetActive(true);
    stage.Run(0.5);
    toggle.Toggle();
    stage.Run(0.5);
    // One change is the entry when the canvas is switched on, the other the first Toggle, which
    // turns it off.
    EXPECT_EQ(changes, 2);
    toggle.Toggle();
    // A transition takes 0.25 seconds, so this one is cut off halfway when the object is switched
    // off.
    stage.Run(0.1);
    toggled.SetActive(false);
    // The look jumps to the end of the transition: fully opaque and open to input, as befits the
    // state that Toggle had chosen.
    EXPECT_EQ(toggled.Find<OpacityGroup>()->Opacity(), 1);
    EXPECT_TRUE(toggle.IsOn() && toggled.Find<OpacityGroup>()->IsInteractable());
    // The transition that was cut off isn't reported as finished.
    EXPECT_EQ(changes, 2);
}

TEST(ShelfAnimation, SlidOutElementsStayHidden) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& row = canvas.AddChild("Row");
    // With a hold of half a second the animation would hide by itself later, which the test
    // forestalls.
    auto& slide = row.Add<UIAnimSlideInOut>({.targets = AddRow(row, 1), .holdSeconds = 0.5f});
    int slidesOut = 0;
    // Hiding starts from within the event that reports the end of the show. The array keeps both
    // subscriptions until the test ends.
    const Subscription subscriptions[]{slide.OnShowComplete.Subscribe([&] { slide.Hide(); }),
                                       slide.OnHideComplete.Subscribe([&] { ++slidesOut; })};
    canvas.SetActive(true);
    // Long enough for the hold to run out as well: if it still went on after Hide, a second slide
    // out would be counted.
    stage.Run(3);
    EXPECT_EQ(slidesOut, 1) << "hiding them directly ends the wait, too";
    // The box stays where it slid to and doesn't return to its place in the row.
    EXPECT_EQ(row.Child(0).Find<UIRect>()->Position().x, 500);
}
