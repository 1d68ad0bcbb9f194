/*
 * Plays overlapping, looping and missing sounds and checks through voices and counts which of them
 * still sound.
 */
#include "engine/sound/Sounds.h"

#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <stdlib.h>

TEST(Sounds, OverlapLoopAndEnd) {
    // Has to come before OpenDevice: OpenAL Soft then picks its null output and needs no sound
    // hardware.
    setenv("ALSOFT_DRIVERS", "null", 1);
    Stage stage;
    Sounds& sounds = Sounds::Get();
    sounds.OpenDevice();

    const Voice music = sounds.Play("reward", {.volume = 0.5f, .loops = true});
    const Voice low = sounds.Play("button", {.pitch = 0.5f});
    sounds.Play("button");
    EXPECT_EQ(sounds.CountPlaying("button"), 2);
    ASSERT_TRUE(stage.RunUntil([&] { return sounds.CountPlaying("button") == 1; }, 5));
    // At half pitch a sound lasts twice as long, so low outlives the plain one.
    EXPECT_TRUE(low.IsPlaying());
    ASSERT_TRUE(stage.RunUntil([&] { return !low.IsPlaying(); }, 5));

    // Too many short sounds replace each other, but never the music.
    for (int i = 0; i < 100; ++i) sounds.Play("absorb");
    EXPECT_TRUE(music.IsPlaying());
    music.Stop();
    EXPECT_FALSE(music.IsPlaying());

    stage.ExpectError("no_such_sound.wav can't be read");
    EXPECT_FALSE(sounds.Play("no_such_sound").IsPlaying());
}
