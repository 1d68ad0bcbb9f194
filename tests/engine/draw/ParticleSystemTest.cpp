/*
 * Plays a delayed burst whose child emits steadily, and checks when the pair counts as alive: the
 * parent's Play and Stop also reach the child, and IsAlive covers both.
 */
#include "engine/draw/ParticleSystem.h"

#include "stage/Stage.h"

#include <gtest/gtest.h>

// The game waits for the particles of a closing piece before it goes on.
TEST(ParticleSystemTest, EndsEvenWhenInvisible) {
    Stage stage;
    SceneObject& object = stage.PlayEmpty().AddChild("Closing");
    auto& closing = object.Add<ParticleSystem>(
        {.playOnEnable = false, .duration = 0, .startDelay = 0.1f, .bursts = {{0, 8}}, .lifetime = 0.5f});
    auto& ring =
        object.AddChild("Ring").Add<ParticleSystem>({.playOnEnable = false, .rate = 20, .lifetime = 1});
    EXPECT_FALSE(closing.IsAlive());

    closing.Play();
    EXPECT_TRUE(closing.IsAlive());
    // The 8 particles appear after 0.1 s and last 0.5 s, so none is left at 0.7 s. The ring has
    // then emitted 0.7 * 20 = 14.
    stage.Run(0.2);
    EXPECT_EQ(closing.ParticleCount(), 8);
    stage.Run(0.5);
    EXPECT_EQ(closing.ParticleCount(), 0);
    EXPECT_TRUE(closing.IsAlive()) << "the ring below still plays";

    closing.Stop();
    const int left = ring.ParticleCount();
    EXPECT_NEAR(left, 14, 1);
    stage.Frame();
    EXPECT_EQ(ring.ParticleCount(), left);
    EXPECT_TRUE(stage.RunUntil([&] { return !closing.IsAlive(); }, 1.1));

    ring.Play();
    stage.Run(0.2);
    object.SetActive(false);
    EXPECT_FALSE(closing.IsAlive()) << "waiting for a disabled effect would never end";
}
