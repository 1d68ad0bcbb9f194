#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIText.h"
#include "stage/Stage.h"
#include "ui-framework/animation/UIAnimBanner.h"
#include "ui-framework/animation/UIAnimBeatBanner.h"
#include "ui-framework/animation/UIAnimButton.h"
#include "ui-framework/animation/UIAnimCollectableRise.h"
#include "ui-framework/animation/UIAnimFadeScalePosY.h"
#include "ui-framework/animation/UIAnimFlipBook.h"
#include "ui-framework/animation/UIAnimGemBrilliance.h"
#include "ui-framework/animation/UIAnimGlowBurst.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/animation/UIAnimLoopSequence.h"
#include "ui-framework/animation/UIAnimPapyrus.h"
#include "ui-framework/animation/UIAnimPathPiece.h"
#include "ui-framework/animation/UIAnimSequence.h"
#include "ui-framework/animation/UIAnimShowHold.h"
#include "ui-framework/animation/UIAnimSlideInOut.h"
#include "ui-framework/animation/UIAnimSquashJump.h"
#include "ui-framework/animation/UIAnimTextBend.h"
#include "ui-framework/animation/UIAnimTextPulse.h"
#include "ui-framework/animation/UIAnimToggle.h"
#include "ui-framework/animation/UIAnimTooltipFloat.h"
#include "ui-framework/animation/UITweenComposer.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/effects/UIShaderFX.h"

#include <gtest/gtest.h>

constexpr float Never = -1;

static SceneObject& AddBox(SceneObject& parent, glm::vec2 size = glm::vec2(110), Color tint = Rgb(0x3f7fbf),
                           glm::vec2 position = {0, 0}) {
    SceneObject& box = parent.AddChild("Box");
    box.Add<UIRect>({.position = position, .size = size});
    box.Add<OpacityGroup>();
    box.Add<Image>({.tint = tint});
    return box;
}

static std::vector<Ref<SceneObject>> AddRow(SceneObject& parent, int count) {
    std::vector<Ref<SceneObject>> row;
    for (int i = 0; i < count; ++i)
        row.push_back(
            AddBox(parent, glm::vec2(50), Rgb(0xbf7f3f), {float(i) * 60 - 30 * float(count - 1), 0}));
    return row;
}

// An animation with its worked lengths, on a small stage of its own.
struct Preset {
    std::string name;
    std::function<UIAnimBase&(SceneObject& place)> make;
    float showDuration, shownAt, hideDuration, hiddenAt;
};

static SceneObject& AddText(SceneObject& parent) {
    SceneObject& text = parent.AddChild("Text");
    text.Add<UIRect>({.size{240, 100}});
    text.Add<UIText>({.text = "Well done", .size = 44, .tint = Rgb(0x3a4189)});
    return text;
}

template <class T>
static auto OnText(typename T::Settings settings) {
    return [settings](SceneObject& place) -> UIAnimBase& { return AddText(place).Add<T>(settings); };
}

template <class T>
static auto On(typename T::Settings settings = {}) {
    return [settings](SceneObject& place) -> UIAnimBase& { return AddBox(place).Add<T>(settings); };
}

static const std::vector<Preset>& Presets() {
    static const std::vector<Preset> presets{
        {"Fade", On<UITweenFade>({.anim = {.initialDelay = 0.1f}}), 0.35f, 0.35f, 0.3f, 0.3f},
        {"Scale", On<UITweenScale>(), 0.3f, 0.3f, 0.2f, 0.2f},
        {"Slide", On<UITweenSlide>({.show = {.offset = 100}, .hide = {.offset = 100}}), 0.35f, 0.35f, 0.25f,
         0.25f},
        {"Rotate", On<UITweenRotate>(), 0.3f, 0.3f, 0.3f, 0.3f},
        {"Rotate, looping", On<UITweenRotate>({.angle = 360, .loops = true}), 0.3f, Never, 0.3f, 0.3f},
        {"Punch", On<UITweenPunch>(), 0.25f, 0.25f, 0, Never},
        {"Shake", On<UITweenPunch>({.kind = UITweenPunch::Kind::Shake, .strength = 1}), 0.25f, 0.25f, 0,
         Never},
        {"Color",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& box = AddBox(place);
             return box.Add<UITweenColor>({.target = box.Find<Image>(), .color = Rgb(0xffd040)});
         },
         0.15f, 0.15f, 0.15f, 0.15f},
        {"Composer",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& box = AddBox(place);
             auto& composer = box.Add<UITweenComposer>({.mode = UITweenComposer::Mode::Sequential});
             box.Add<UITweenScale>();
             box.Add<UITweenColor>({.target = box.Find<Image>(), .seconds = 0.2f});
             box.Add<UITweenRotate>({.seconds = 0.5f});
             return composer;
         },
         1, 0.5f, 0.9f, 0.7f},
        {"Stagger",
         [](SceneObject& place) -> UIAnimBase& {
             for (const Ref<SceneObject>& box : AddRow(place, 5))
                 if (box->SiblingIndex() != 1) box->Add<UITweenScale>();
             return place.Add<UITweenStagger>();
         },
         0.48f, 0.18f, 0.38f, 0.18f},
        {"Sequence",
         [](SceneObject& place) -> UIAnimBase& {
             std::vector<UIAnimSequence::Element> elements;
             for (const Ref<SceneObject>& box : AddRow(place, 3)) elements.push_back({box});
             return place.Add<UIAnimSequence>({.elements = elements});
         },
         0.7f, 0.7f, 0.45f, 0.45f},
        {"SlideInOut",
         [](SceneObject& place) -> UIAnimBase& {
             return place.Add<UIAnimSlideInOut>({.targets = AddRow(place, 3), .offset = 100});
         },
         0.64f, 0.56f, 0.54f, 0.46f},
        {"ShowHold", On<UIAnimShowHold>(), 2.1f, 0.35f, 0.25f, 0.25f},

        {"BeatBanner",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& ground = AddBox(place, {220, 90}, Rgb(0x8090c0));
             SceneObject& glow = AddBox(place, glm::vec2(110), Rgb(0xffe080));
             SceneObject& box = AddBox(place, glm::vec2(60));
             return place.Add<UIAnimBeatBanner>(
                 {.background = ground, .glow = glow, .box = box, .rotating = glow});
         },
         2.7725f, 2.7725f, 0.2925f, 0.2925f},
        {"FadeScalePosY",
         On<UIAnimFadeScalePosY>({.fadeIn = {.isOn = true},
                                  .fadeOut = {.isOn = true, .seconds = 0.2f},
                                  .moveIn = {.y{{{0, -60}, {1, 0}}}, .delay = 0.1f},
                                  .scaleIn = {.isOn = true}}),
         0.5f, 0.5f, 0.2f, 0.2f},
        {"Papyrus",
         [](SceneObject& place) -> UIAnimBase& {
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
             SceneObject& trigger = AddBox(place, {200, 4}, Rgb(0xc04040), {0, 60});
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
        {"TooltipFloat", On<UIAnimTooltipFloat>(), 0.6f, 0.6f, 0.6f, 0.6f},
        {"Banner",
         [](SceneObject& place) -> UIAnimBase& {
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
        {"GlowBurst",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& glow = AddBox(place, glm::vec2(90), Rgb(0xffe080));
             SceneObject& flash = AddBox(place, glm::vec2(40), White);
             return place.Add<UIAnimGlowBurst>({.primary = glow, .secondary = flash, .burstCount = 3});
         },
         0.7f, 1, 0, 0},
        {"Toggle", On<UIAnimToggle>(), 0.25f, 0.25f, 0.25f, 0.25f},
        {"SquashJump",
         [](SceneObject& place) -> UIAnimBase& {
             return place.Add<UIAnimSquashJump>({.target = AddBox(place)});
         },
         0, Never, 0, 0},
        {"LoopSequence",
         [](SceneObject& place) -> UIAnimBase& {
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
             SceneObject& text = AddText(place);
             return text.Add<UIAnimTextPulse>({.text = text.Find<UIText>()});
         },
         0, Never, 0, 0},
    };
    return presets;
}

static SceneObject& AddCanvas(Stage& stage) {
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    canvas.SetActive(false);
    return canvas;
}

TEST(AnimationTest, PresetsTakeAsLongAsTheySay) {
    for (const Preset& preset : Presets()) {
        SCOPED_TRACE(preset.name);
        Stage stage;
        SceneObject& canvas = AddCanvas(stage);
        UIAnimBase& anim = preset.make(canvas);
        float shownAt = Never, hiddenAt = Never, begin = 0;
        const auto now = [&] { return float(Clock::Get().Time()) - begin; };
        const Subscription shown = anim.OnShowComplete.Subscribe([&] { shownAt = now(); });
        const Subscription hidden = anim.OnHideComplete.Subscribe([&] { hiddenAt = now(); });

        const auto expectAt = [](float moment, float expected) {
            EXPECT_NEAR(moment, expected, expected == Never ? 0 : Stage::FrameSeconds * 1.01);
        };
        begin = float(Clock::Get().Time());
        canvas.SetActive(true);
        anim.Show();  // some don't by themselves
        EXPECT_NEAR(anim.ShowDuration(), preset.showDuration, 1e-4);
        EXPECT_NEAR(anim.HideDuration(), preset.hideDuration, 1e-4);
        stage.RunUntil([&] { return shownAt != Never; }, 5);
        expectAt(shownAt, preset.shownAt);

        begin = float(Clock::Get().Time());
        hiddenAt = Never;
        anim.Hide();
        stage.RunUntil([&] { return hiddenAt != Never; }, 3);
        expectAt(hiddenAt, preset.hiddenAt);
    }
}

// All on one sheet, at a few moments of a show.
TEST(AnimationTest, PictureOfAllPresets) {
    constexpr int Columns = 4;
    constexpr float Width = 260, Height = 230;
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& ground = canvas.AddChild("Ground");
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = Rgb(0xe8ecf0)});
    int count = 0;
    const auto addPlace = [&](const std::string& name) -> SceneObject& {
        SceneObject& cell = canvas.AddChild(name);
        const glm::vec2 position{150 + float(count % Columns) * Width,
                                 -180 - float(count / Columns) * Height};
        ++count;
        cell.Add<UIRect>({.anchorMin{0, 1}, .anchorMax{0, 1}, .position = position, .size{Width, Height}});
        SceneObject& label = cell.AddChild("Label");
        label.Add<UIRect>({.position{0, -95}, .size{Width, 30}});
        label.Add<UIText>({.text = name, .size = 26, .tint = Rgb(0x202030)});
        SceneObject& place = cell.AddChild("Place");
        place.Add<UIRect>({.size{Width, Height}});
        return place;
    };
    std::vector<Ref<UIAnimBase>> shown;
    for (const Preset& preset : Presets()) shown.push_back(preset.make(addPlace(preset.name)));
    AddBox(addPlace("Loop")).Add<UIAnimLoop>({.rotation = {.isOn = true}, .position = {.y = {.isOn = true}}});
    AddBox(addPlace("Button")).Add<UIAnimButton>({.usePulse = true});
    AddBox(addPlace("Shine")).Add<UIShineLauncher>({.maxDelay = 0});
    SceneObject& book = AddBox(addPlace("FlipBook"), glm::vec2(110), White);
    book.Find<Image>()->SetSprite("ui/no_internet");
    book.Add<UIAnimFlipBook>({.framesPerSecond = 4});

    canvas.SetActive(true);
    for (const Ref<UIAnimBase>& anim : shown) anim->Show();
    double before = 0;
    for (const double moment : {0.05, 0.15, 0.3, 0.6, 1.2, 2.2}) {
        stage.Run(moment - before);
        before = moment;
        stage.SavePicture(fmt::format("animations-{:.2f}", moment));
    }
}

TEST(AnimationTest, WhatInterruptsGoesOnFromThere) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    auto& scale = box.Add<UITweenScale>({.showSeconds = 0.4f, .showEase = Ease::Linear});
    SceneObject& row = canvas.AddChild("Row");
    auto& slide = row.Add<UIAnimSlideInOut>({.targets = AddRow(row, 1), .holdSeconds = 0.5f});
    SceneObject& toggled = AddBox(canvas);
    auto& toggle = toggled.Add<UIAnimToggle>();
    int shows = 0, hides = 0, slidesOut = 0;
    const Subscription subscriptions[]{scale.OnShowComplete.Subscribe([&] { ++shows; }),
                                       scale.OnHideComplete.Subscribe([&] { ++hides; }),
                                       slide.OnShowComplete.Subscribe([&] { slide.Hide(); }),
                                       slide.OnHideComplete.Subscribe([&] { ++slidesOut; })};
    canvas.SetActive(true);
    stage.Run(0.2);
    const float halfway = box.Scale().x;
    EXPECT_NEAR(halfway, 0.5f, 0.05f);
    scale.Hide();
    stage.Frame();
    EXPECT_LE(box.Scale().x, halfway);
    toggled.SetActive(false);
    EXPECT_EQ(toggled.Find<OpacityGroup>()->Opacity(), 1) << "half a change is none";
    EXPECT_TRUE(toggle.IsOn() && toggled.Find<OpacityGroup>()->IsInteractable());

    stage.Run(3);
    EXPECT_EQ(box.Scale().x, 0);
    EXPECT_EQ(shows, 0);
    EXPECT_EQ(hides, 1);
    EXPECT_EQ(slidesOut, 1) << "who hides them himself ends the wait for that";
    EXPECT_EQ(row.Child(0).Find<UIRect>()->Position().x, 500) << "what has slid out stays out";
}

TEST(AnimationTest, CurvesRunAsTheirNamesSay) {
    EXPECT_EQ(CurvePresets().size(), 50u);
    EXPECT_FLOAT_EQ(PresetEase("Scale Subtle (0.92→1)")(0), 0.92f);
    EXPECT_GT(PresetEase("Popup In (Overshoot)")(0.7f), 1);
    EXPECT_LT(PresetEase("Anticipation")(0.3f), 0);
    EXPECT_GT(PresetEase("Ease Out (Decelerate)")(0.3f), 0.6f);
    for (const CurvePreset& preset : CurvePresets())
        EXPECT_FLOAT_EQ(preset.curve.At(1), preset.name == "Wobble" ? 0.5f : 1) << preset.name;
    EXPECT_THROW(PresetEase("Boing"), std::logic_error);
}

TEST(AnimationTest, WhoWaitsHearsOfEveryEnd) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    auto& fade = box.Add<UITweenFade>({.anim = {.autoShowOnEnable = false}});
    canvas.SetActive(true);
    EXPECT_EQ(fade.CurrentState(), AnimState::Hidden);

    const Task<> first = fade.ShowAsync(), second = fade.ShowAsync();
    stage.Frame();
    EXPECT_TRUE(first.IsCancelled()) << "another one has taken its place";
    stage.Run(0.3);
    EXPECT_TRUE(second.IsOver() && !second.IsCancelled());
    EXPECT_EQ(fade.CurrentState(), AnimState::Visible);

    CancellationSource source;
    const Task<> cancelled = fade.HideAsync(source.Token());
    stage.Run(0.1);
    source.Cancel();
    stage.Frame();
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_TRUE(fade.ShowAsync(source.Token()).IsCancelled());
    stage.Run(0.1);
    EXPECT_GT(box.Find<OpacityGroup>()->Opacity(), 0) << "it plays all the same";

    int completions = 0;
    const Subscription shown = fade.OnShowComplete.Subscribe([&] { ++completions; });
    const Task<> disabled = fade.ShowAsync();
    box.SetActive(false);
    stage.Run(0.5);
    EXPECT_TRUE(disabled.IsCancelled());
    EXPECT_EQ(completions, 0);

    // The animation switches its object off as it ends; that is no cancelling.
    SceneObject& panel = AddBox(canvas);
    auto& pop = panel.Add<UIAnimShowHold>({.disableOnComplete = true});
    const Task<> gone = pop.HideAsync();
    stage.Run(0.3);
    EXPECT_FALSE(panel.IsActive());
    EXPECT_TRUE(gone.IsOver() && !gone.IsCancelled());

    const Task<> destroyed = fade.ShowAsync();
    box.Destroy();
    stage.Frame();
    EXPECT_TRUE(destroyed.IsCancelled());
}

TEST(AnimationTest, QuickTapsLeaveNothingOutOfPlace) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& punched = AddBox(canvas);
    auto& punch = punched.Add<UITweenPunch>({.strength = -0.3f});
    SceneObject& pressed = AddBox(canvas);
    pressed.Add<Button>();
    auto& button = pressed.Add<UIAnimButton>();
    canvas.SetActive(true);
    for (int i = 0; i < 5; ++i) {
        punch.Show();
        for (ITouchTarget* target : pressed.FindAll<ITouchTarget>()) target->OnPress({0, 0});
        stage.Run(0.05);
        EXPECT_LT(pressed.Scale().x, 1);
        for (ITouchTarget* target : pressed.FindAll<ITouchTarget>()) target->OnRelease();
    }
    stage.Run(0.5);
    EXPECT_EQ(punched.Scale(), glm::vec2(1));
    EXPECT_EQ(pressed.Scale(), glm::vec2(1));

    button.SetPulseEnabled(true);
    stage.Run(0.3);
    EXPECT_NEAR(pressed.Scale().x, 1.1f, 0.01f);
    button.SetPulseEnabled(false);
    EXPECT_EQ(pressed.Scale(), glm::vec2(1));
}

TEST(AnimationTest, LoopsPutBackWhatTheyMoved) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    box.SetRotation(10);
    auto& loop = box.Add<UIAnimLoop>({.loops = false,
                                      .initialDelay = 0.1f,
                                      .rotation = {.isOn = true, .seconds = 0.4f, .delay = 0.2f},
                                      .scalePulse = {.isOn = true, .seconds = 0.3f},
                                      .position = {.y = {.isOn = true, .offset = 50}}});
    int finished = 0;
    const Subscription ends = loop.OnAnimationFinished.Subscribe([&] { ++finished; });
    canvas.SetActive(true);
    stage.Run(0.5);
    EXPECT_NEAR(box.Rotation(), 25, 1);
    EXPECT_GT(box.Find<UIRect>()->Position().y, 10);
    EXPECT_EQ(finished, 0);
    stage.Run(1.2);
    EXPECT_EQ(finished, 1);
    loop.Play();
    stage.Run(0.5);
    box.SetActive(false);
    EXPECT_EQ(box.Rotation(), 10);
    EXPECT_EQ(box.Scale(), glm::vec2(1));
    EXPECT_EQ(box.Find<UIRect>()->Position(), glm::vec2(0));
}
