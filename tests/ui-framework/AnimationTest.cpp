/*
 * Tests the UI animations on a simulated stage, where time passes only when the test runs frames.
 * One table of presets serves both the check of durations and the picture sheet. The other tests
 * break into animations at chosen moments, by hiding, replacing, disabling or destroying them, and
 * check what remains: scale, rotation, position, events and waiting tasks. Most of them therefore
 * depend on how the run times fit the durations in the settings.
 */
#include "engine/ui/Button.h"
#include "ui-framework/AnimationPresets.h"
#include "ui-framework/animation/UIAnimButton.h"
#include "ui-framework/animation/UIAnimDLFlip.h"
#include "ui-framework/animation/UIAnimDLGlow.h"
#include "ui-framework/animation/UIAnimGlowBurst.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/animation/UIAnimSequence.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/effects/UIShaderFX.h"

// The numbers of a preset are the reported show duration, the moment it is shown, the reported
// hide duration and the moment it is hidden. The list is built at the first call and shared, so
// its functions must not change anything outside the place they get.
static const std::vector<Preset>& Presets() {
    static const std::vector<Preset> presets{
        {"Fade", On<UITweenFade>({.anim = {.initialDelay = 0.1f}}), 0.35f, 0.35f, 0.3f, 0.3f},
        {"Scale", On<UITweenScale>(), 0.3f, 0.3f, 0.2f, 0.2f},
        {"Slide", On<UITweenSlide>({.show = {.offset = 100}, .hide = {.offset = 100}}), 0.35f, 0.35f, 0.25f,
         0.25f},
        {"Punch", On<UITweenPunch>(), 0.25f, 0.25f, 0, Never},
        {"Shake", On<UITweenPunch>({.kind = UITweenPunch::Kind::Shake, .strength = 1}), 0.25f, 0.25f, 0,
         Never},
        {"Sequence",
         [](SceneObject& place) -> UIAnimBase& {
             std::vector<UIAnimSequence::Element> elements;
             // The boxes have to exist before the sequence is added, because its settings refer to
             // them.
             for (const Ref<SceneObject>& box : AddRow(place, 3)) elements.push_back({box});
             return place.Add<UIAnimSequence>({.elements = elements});
         },
         0.7f, 0.7f, 0.45f, 0.45f},
        {"GlowBurst",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& glow = AddBox(place, glm::vec2(90), Rgb(0xffe080));
             SceneObject& flash = AddBox(place, glm::vec2(40), White);
             // The glow burst has nothing to play on hiding but still reports its end at once,
             // hence 0. The punches send no such event, hence Never.
             return place.Add<UIAnimGlowBurst>({.primary = glow, .secondary = flash, .burstCount = 3});
         },
         0.7f, 1, 0, 0},
        {"DLGlow",
         [](SceneObject& place) -> UIAnimBase& {
             SceneObject& glow = AddBox(place, {150, 120}, Rgb(0xffe080));
             SceneObject& outline = AddBox(place, {100, 80}, Rgb(0xc08000));
             return place.Add<UIAnimDLGlow>({.glow = glow, .outline = outline});
         },
         0.35f, 0.35f, 0, 0},
    };
    return presets;
}

TEST(AnimationTest, PresetsTakeTheirDeclaredDuration) {
    ExpectLengths(Presets());
}

// Expects nothing by itself. It saves pictures to look at, including animations that have no show
// or hide to measure.
TEST(AnimationTest, PictureOfAllPresets) {
    SaveSheets(
        "animations", Presets(),
        {{"Loop",
          [](SceneObject& place) {
              AddBox(place).Add<UIAnimLoop>({.rotation = {.isOn = true}, .position = {.y = {.isOn = true}}});
          }},
         {"Button", [](SceneObject& place) { AddBox(place).Add<UIAnimButton>({.usePulse = true}); }},
         {"Shine", [](SceneObject& place) { AddBox(place).Add<UIShineLauncher>({.maxDelay = 0}); }}});
}

TEST(AnimationTest, InterruptingAnimationsContinueFromTheCurrentState) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    // With linear easing the scale follows the time: after 0.2 of 0.4 seconds it is about 0.5.
    // Another curve would give another value halfway.
    auto& scale = box.Add<UITweenScale>({.showSeconds = 0.4f, .showEase = Ease::Linear});
    int shows = 0, hides = 0;
    const Subscription subscriptions[]{scale.OnShowComplete.Subscribe([&] { ++shows; }),
                                       scale.OnHideComplete.Subscribe([&] { ++hides; })};
    canvas.SetActive(true);
    stage.Run(0.2);
    const float halfway = box.Scale().x;
    EXPECT_NEAR(halfway, 0.5f, 0.05f);
    scale.Hide();
    stage.Frame();
    // The first frame of the hide must go down from the current scale. A hide that starts from
    // full size would jump up here.
    EXPECT_LE(box.Scale().x, halfway);

    // Far longer than the hide needs, so a completion of the interrupted show would have come by
    // now.
    stage.Run(3);
    EXPECT_EQ(box.Scale().x, 0);
    EXPECT_EQ(shows, 0);
    EXPECT_EQ(hides, 1);
}

TEST(AnimationTest, AwaitingTasksResumeHoweverAnAnimationEnds) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    // Without the automatic show the fade stays hidden when the canvas becomes active, and the
    // test decides when the first show begins.
    auto& fade = box.Add<UITweenFade>({.anim = {.autoShowOnEnable = false}});
    canvas.SetActive(true);
    EXPECT_EQ(fade.CurrentState(), AnimState::Hidden);

    // The second call takes over the animation while the first is still waiting. A frame passes
    // before the tasks are checked.
    const Task<> first = fade.ShowAsync(), second = fade.ShowAsync();
    stage.Frame();
    EXPECT_TRUE(first.IsCancelled()) << "another one has taken its place";
    stage.Run(0.3);
    EXPECT_TRUE(second.IsOver() && !second.IsCancelled());
    EXPECT_EQ(fade.CurrentState(), AnimState::Visible);

    CancellationSource source;
    const Task<> cancelled = fade.HideAsync(source.Token());
    stage.Run(0.1);
    // The token ends the waiting for the hide.
    source.Cancel();
    stage.Frame();
    EXPECT_TRUE(cancelled.IsCancelled());
    // A token that is already cancelled gives a cancelled task at once, without a frame in
    // between.
    EXPECT_TRUE(fade.ShowAsync(source.Token()).IsCancelled());
    stage.Run(0.1);
    EXPECT_GT(box.Find<OpacityGroup>()->Opacity(), 0) << "it plays all the same";

    int completions = 0;
    // Subscribed only now, so the completions of the earlier shows don't count.
    const Subscription shown = fade.OnShowComplete.Subscribe([&] { ++completions; });
    const Task<> disabled = fade.ShowAsync();
    // Disabling the object in the middle of a show cancels the wait, and no completion may follow,
    // even after the time the show would have taken.
    box.SetActive(false);
    stage.Run(0.5);
    EXPECT_TRUE(disabled.IsCancelled());
    EXPECT_EQ(completions, 0);

    // The animation disables its object at its end, which doesn't count as cancelled.
    SceneObject& panel = AddBox(canvas);
    // The panel is both the owner of the sequence and its only element, so the sequence switches
    // off the object it lives on.
    auto& pop = panel.Add<UIAnimSequence>({.elements{{panel}}, .disableOnComplete = true});
    const Task<> gone = pop.HideAsync();
    stage.Run(0.3);
    EXPECT_FALSE(panel.IsActive());
    EXPECT_TRUE(gone.IsOver() && !gone.IsCancelled());

    const Task<> destroyed = fade.ShowAsync();
    // The fade belongs to the box, so neither may be used after this.
    box.Destroy();
    stage.Frame();
    EXPECT_TRUE(destroyed.IsCancelled());
}

// Each tap comes 0.05 seconds after the one before, while the last punch is still moving. An
// animation that took the current scale for its resting one would drift a little with each tap.
// The final checks are exact to catch even a small rest.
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
        // Hands the press straight to the touch targets of the object, without a pointer on the
        // canvas.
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
    // No frame runs after the pulse is switched off, so the scale has to be restored within the
    // call.
    EXPECT_EQ(pressed.Scale(), glm::vec2(1));
}

TEST(AnimationTest, LoopsRestoreTheirTargets) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& box = AddBox(canvas);
    // A rotation other than 0 shows whether the loop returns to the original value or just resets
    // it.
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
    // After 0.5 seconds, the initial delay of 0.1 and the rotation's own delay of 0.2 leave 0.2 of
    // its 0.4 seconds. The box has then turned by about 15 from its first 10.
    EXPECT_NEAR(box.Rotation(), 25, 1);
    EXPECT_GT(box.Find<UIRect>()->Position().y, 10);
    EXPECT_EQ(finished, 0);
    // With loops switched off each part plays once, so the end is reported once.
    stage.Run(1.2);
    EXPECT_EQ(finished, 1);
    loop.Play();
    stage.Run(0.5);
    // Disabled in the middle of the second play. The original values have to be back at once, as
    // no frame runs before the checks.
    box.SetActive(false);
    EXPECT_EQ(box.Rotation(), 10);
    EXPECT_EQ(box.Scale(), glm::vec2(1));
    EXPECT_EQ(box.Find<UIRect>()->Position(), glm::vec2(0));
}

TEST(AnimationTest, CardsFinishAFlipBeforeTheNext) {
    Stage stage;
    SceneObject& canvas = AddCanvas(stage);
    SceneObject& card = AddBox(canvas);
    // A braced list is evaluated from left to right, so Child(0) is the first face. It is the one
    // expected to be active for Claimed.
    auto& flip = card.Add<UIAnimDLFlip>({.faces{AddBox(card), AddBox(card), AddBox(card)}});
    canvas.SetActive(true);
    flip.SetFace(DLFace::CurrentDay);
    flip.FlipTo(DLFace::Claimed);
    stage.Run(0.2);
    EXPECT_LT(card.Scale().x, 0.8f);
    // The card is already narrower but still shows its old face, since the faces change later in
    // the flip.
    EXPECT_EQ(flip.CurrentFace(), DLFace::CurrentDay);
    // Asking for another face in the middle of a flip must not divert it: 0.6 seconds after its
    // start, the card shows Claimed.
    flip.FlipTo(DLFace::NextDay);
    stage.Run(0.4);
    EXPECT_EQ(flip.CurrentFace(), DLFace::Claimed);
    EXPECT_TRUE(card.Child(0).IsActive() && !card.Child(1).IsActive());

    // A card that is hidden halfway doesn't stay narrow, and can flip again.
    flip.FlipTo(DLFace::NextDay);
    stage.Run(0.2);
    card.SetActive(false);
    card.SetActive(true);
    EXPECT_EQ(card.Scale(), glm::vec2(1));
    flip.FlipTo(DLFace::CurrentDay);
    stage.Run(0.6);
    EXPECT_EQ(flip.CurrentFace(), DLFace::CurrentDay);

    const Task<> interrupted = flip.FlipToAsync(DLFace::Claimed);
    stage.Run(0.2);
    // Setting a face directly ends the flip under way. Whoever awaits it must be released, or they
    // would wait forever.
    flip.SetFace(DLFace::NextDay);
    stage.Frame();
    EXPECT_TRUE(interrupted.IsOver());
}
