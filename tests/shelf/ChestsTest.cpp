/*
 * Tests the animation of reward chests from the bottom up: the Animator that plays clips made of
 * keys, the drivers that play a chest's clips by name, the animator that works with a ChestStage,
 * and the slot that shows a reward with its amount. Longer actions return a Task, and the tests
 * run the stage for a while and then ask whether it is over. Expected times leave some room, as
 * they are only reached in whole frames.
 */
#include "core-play/BoardRun.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIText.h"
#include "rewards/chests/ChestStage.h"
#include "shelf/animation/Animator.h"
#include "shelf/animation/UIAnimChestAnimator.h"
#include "shelf/chests/ChestRewardFlyoutSlotView.h"
#include "shelf/chests/RewardAnimationProperties.h"
#include "shelf/chests/RewardChestDrivers.h"
#include "ui-framework/kit/Kit.h"

#include <gtest/gtest.h>

TEST(Animator, PlaysClipsAndReturnsUnmovedPartsToRest) {
    Stage stage;
    SceneObject& ball = stage.PlayEmpty().AddChild("Ball");
    SceneObject& shine = ball.AddChild("Shine");
    // A scale other than 1 shows that the keys multiply the part's own scale instead of replacing
    // it.
    shine.SetScale(2);
    using What = AnimationTrack::What;
    auto& animator = ball.Add<Animator>(
        {.clips = {{.name = "grow",
                    .tracks = {{"Shine", What::Scale, {{0, 1}, {1, 3}}},
                               {"Shine", What::Active, {{0, 1}, {0.5f, 0}}}}},
                   {.name = "turn", .tracks = {{"", What::Turn, {{0, 0}, {1, 90}}}}, .loops = true}}});
    animator.Play("grow");
    stage.Run(0.4);
    // After 0.4 s the key value is 1 + 0.4 * 2 = 1.8, which times the scale of 2 gives 3.6. The
    // Active track doesn't switch before its key at 0.5 s, so the shine is still on.
    EXPECT_NEAR(shine.Scale().x, 2 * 1.8, 0.1);
    EXPECT_TRUE(shine.IsActive());
    stage.Run(2);
    EXPECT_NEAR(shine.Scale().x, 6, 1e-3) << "holds its last keys";
    EXPECT_FALSE(shine.IsActive());

    // This clip has no track for the shine, so its scale and activity must be back at once, before
    // another frame runs.
    animator.Play("turn");
    EXPECT_EQ(shine.Scale().x, 2);
    EXPECT_TRUE(shine.IsActive());
    // Two and a half rounds of a clip of one second end in its middle, at 45 of 90 degrees.
    stage.Run(2.5);
    EXPECT_NEAR(ball.Rotation(), 45, 3) << "loops";

    // The error has to be announced before the call that raises it.
    stage.ExpectError("Ball has no clip \"fall\"");
    animator.Play("fall");
}

TEST(RewardChestDrivers, PlayTheClipsOfAChest) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Overlay");
    canvas.Add<Canvas>();
    // Switched off on purpose, to see that playing a phase switches it on again.
    canvas.SetActive(false);
    const RewardAnimationProperties clips;
    SceneObject& chest = AddAnimatedChest(canvas, "level", Kit::Middle({640, 640}));
    const Ref<IRewardChestAnimationDriver> driver = ChooseChestDriver(canvas);
    EXPECT_EQ(driver, ChooseChestDriver(canvas)) << "added once";
    SceneObject& lid = *chest.FindChild("lid");
    struct Phase {
        std::string clip;
        float seconds;
        bool isOpen;
    };
    // The lid is visible in the phases before the chest opens and hidden from the end of the
    // opening clip on. The last phase takes no time, but its clip keeps playing after it, which
    // the check below the loop relies on.
    for (const auto& [clip, seconds, isOpen] : {Phase{clips.appearAnimationName, 0.45f, false},
                                                {clips.idleAnimationName, 0.7f, false},
                                                {clips.openAnimationName, 0.5f, true},
                                                {clips.idleOpenedAnimationName, 0, true}}) {
        SCOPED_TRACE(clip);
        const Task<> phase = PlayDriverPhase(driver, clip, seconds, {});
        EXPECT_TRUE(canvas.IsActive()) << "the driver activates everything above the chest";
        for (int i = 0; !phase.IsOver(); ++i) {
            stage.Frame();
            // Saves every third frame, with the number padded so that the pictures sort in order.
            if (i % 3 == 0) stage.SavePicture(fmt::format("chest-clips/{}-{:02}", clip, i));
        }
        EXPECT_EQ(lid.IsActive(), !isOpen);
    }
    const glm::vec2 now = chest.FindChild("treasure")->Scale();
    stage.Run(0.4);
    EXPECT_NE(chest.FindChild("treasure")->Scale(), now) << "idle clips loop";
}

TEST(RewardChestDrivers, TheFirstOneWithClipsIsChosen) {
    Stage stage;
    SceneObject& overlay = stage.PlayEmpty();
    EXPECT_EQ(ChooseChestDriver(overlay), nullptr);
    auto& empty = overlay.AddChild("Empty").Add<RewardChestAnimatorDriver>();
    // A driver without an animator is still taken when there is no other. It loses to one with
    // clips, even though that is added later.
    EXPECT_EQ(ChooseChestDriver(overlay), &empty);
    EXPECT_TRUE(empty.PlayNamed("open", 3).IsOver()) << "nothing to play";
    SceneObject& object = overlay.AddChild("Chest");
    auto& animator = object.Add<Animator>(
        {.clips = {{.name = "open", .tracks = {{"", AnimationTrack::What::Turn, {{0, 0}, {1, 90}}}}}}});
    auto& ready = object.Add<RewardChestAnimatorDriver>({.animator = animator});
    EXPECT_EQ(ChooseChestDriver(overlay), &ready);
    // The task lasts as long as asked, not as long as the clip of one second: it is still going at
    // 0.4 s and over at 0.6 s.
    const Task<> playing = ready.PlayNamed("open", 0.5f);
    stage.Run(0.4);
    EXPECT_FALSE(playing.IsOver());
    stage.Run(0.2);
    EXPECT_TRUE(playing.IsOver());
}

TEST(UIAnimChestAnimator, OpensAChestOnItsStage) {
    BoardRun run;
    SceneObject& canvas = run.controller->Object().AddChild("Canvas");
    canvas.Add<Canvas>({.order = int(ViewLayer::Reward)});
    ChestStage& stage = AddChestStage(canvas);
    SceneObject& rocking = stage.ChestPlace().AddChild("Rocking");
    rocking.Add<UIRect>(UIRect::Settings::Filling());
    auto& chest = AddChestView(rocking, "season", UIRect::Settings::Filling());
    // The animator doesn't show the chest by itself when enabled, so the stage's calls below set
    // the pace.
    rocking.Add<UIAnimChestAnimator>(
        {.anim{.autoShowOnEnable = false, .useUnscaledTime = true}, .chest = chest});
    const Task<> bringing = stage.BringChest({});
    run.stage.Run(0.35);
    EXPECT_TRUE(bringing.IsOver()) << "without hops";
    // The lock is still there after 1 s, the treasure is out after 1.4 s, and the task must end
    // within another second.
    const Task<> opening = stage.BurstOpen({});
    run.stage.Run(1);
    EXPECT_TRUE(chest.Object().FindChild("lock")->IsActive());
    run.stage.Run(0.4);
    run.stage.SavePicture("chest-animator");
    EXPECT_TRUE(chest.Object().FindChild("treasure")->IsActive());
    EXPECT_TRUE(run.stage.RunUntil([&] { return opening.IsOver(); }, 1));
}

TEST(ChestRewardFlyoutSlot, ShowsAPictureWithAnyText) {
    Stage stage;
    SceneObject& canvas = stage.PlayEmpty().AddChild("Canvas");
    canvas.Add<Canvas>();
    auto& slot = AddRewardFlyoutSlot(canvas, Kit::Middle({200, 200}));
    // There is one text in the slot, and its object is switched off and on by the binds, so the
    // reference stays usable throughout.
    const UIText& text = *canvas.FindBelow<UIText>(true);
    slot.BindWithCustomAmountLabel("rewards/coins", "2 h");
    EXPECT_EQ(text.Text(), "2 h");
    stage.SavePicture("flyout-slot");
    slot.BindWithCustomAmountLabel("rewards/coins", "");
    EXPECT_FALSE(text.Object().IsSwitchedOn());
    // A single item needs no amount, so the text stays hidden for 1.
    slot.Bind("rewards/coins", 1);
    EXPECT_FALSE(text.Object().IsSwitchedOn());
    slot.Bind({}, 3);
    EXPECT_FALSE(slot.IconSprite());
    // Doubles the amount just bound, 3 to 6, and the text must be back at its normal size within
    // 0.7 s.
    slot.AnimateAmountX2();
    stage.Run(0.7);
    EXPECT_EQ(text.Text(), "x6");
    EXPECT_EQ(text.Object().Scale(), glm::vec2(1));
}
