/*
 * Drives an Animator on a parent object through its states and checks what the tracks do to a
 * child's position, opacity and active flag. A trigger starts Shine, which goes on to Idle when
 * its tracks end, and a flag leads from Idle to Asleep and back.
 */
#include "engine/animation/Animator.h"

#include "engine/draw/SpriteRenderer.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(AnimatorTest, TriggerPlaysAStateThatReturnsToRest) {
    Stage stage;
    SceneObject& ball = stage.PlayEmpty().AddChild("Ball");
    SceneObject& shine = ball.AddChild("Shine");
    shine.SetPosition(glm::vec2(1, 1));
    auto& renderer = shine.Add<SpriteRenderer>();
    auto& animator = ball.Add<Animator>(
        {.states = {{.name = "Idle"},
                    {.name = "Shine",
                     .tracks = {AnimationTrack::Offset("Shine", {{0, {0, 0}}, {1, {2, 0}}}),
                                AnimationTrack::Opacity("Shine", {{0, 1}, {0.5f, 0}})},
                     .next = "Idle"},
                    {.name = "Asleep", .tracks = {AnimationTrack::Active("Shine", {{0, false}})}}},
         .transitions = {{.to = "Shine", .trigger = "shine"},
                         {.from = "Idle", .to = "Asleep", .flag = "isTired"},
                         {.from = "Asleep", .to = "Idle", .flag = "isTired", .isSet = false}}});

    animator.SetTrigger("shine");
    animator.SetFlag("isTired", true);
    stage.Run(0.02);
    EXPECT_EQ(animator.State(), "Shine");
    stage.Run(0.5);
    // The offset adds to the object's own position: after 0.52 s, x is about 1 + 2 * 0.52 = 2.04.
    // The opacity passed its last key at 0.5 s.
    EXPECT_NEAR(shine.Position().x, 2, 0.05);
    EXPECT_EQ(renderer.Opacity(), 0);

    stage.Run(0.6);
    EXPECT_EQ(animator.State(), "Asleep") << "the flag was waiting for the rest state";
    // Asleep has no tracks for offset and opacity, so both must have returned to their values from
    // before Shine.
    EXPECT_EQ(shine.Position(), glm::vec3(1, 1, 0));
    EXPECT_EQ(renderer.Opacity(), 1);
    EXPECT_FALSE(shine.IsActive());
    animator.SetFlag("isTired", false);
    stage.Frame();
    EXPECT_TRUE(shine.IsActive());
}
