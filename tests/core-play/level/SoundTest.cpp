/*
 * Counts playing voices by clip name to check how the players limit repeated sounds and obey their
 * switches. Effects run on a bare stage with a container scope of their own, music in a running
 * board.
 */
#include "core-play/BoardRun.h"
#include "engine/container/Container.h"
#include "engine/sound/Sounds.h"
#include "sound/AbsorbSoundPlayer.h"
#include "sound/AudioManager.h"
#include "sound/SoundInstaller.h"
#include "sound/SoundSettings.h"

#include <gtest/gtest.h>

TEST(SoundEffects, SimultaneousSoundsAreLimited) {
    Stage stage;
    const auto scope = Scope::Build("sound", nullptr, &RegisterSound);
    auto& audio = scope->Get<AudioManager>();
    const Sounds& sounds = Sounds::Get();

    for (int piece = 0; piece < 5; ++piece) audio.PlayMultiSound(AudioType::IceLayerHit, -7);
    EXPECT_EQ(sounds.CountPlaying("ice_layer_hit_2"), 1);
    stage.Run(0.05);
    // Indices -7 and 1 pick the same clip, so the second voice shows that a pause of 0.05 seconds
    // is enough to hear it again.
    audio.PlayMultiSound(AudioType::IceLayerHit, 1);
    EXPECT_EQ(sounds.CountPlaying("ice_layer_hit_2"), 2);

    for (int touch = 0; touch < 4; ++touch) {
        audio.PlayRepeatSound(AudioType::BallDrag);
        stage.Run(0.05);
    }
    // Four requests came 0.05 seconds apart, yet two voices are playing: spacing alone doesn't let
    // each one through.
    EXPECT_EQ(sounds.CountPlaying("ball_drag"), 2);

    for (int ball = 0; ball < 5; ++ball) scope->Get<AbsorbSoundPlayer>().Play("absorb", 1);
    EXPECT_EQ(sounds.CountPlaying("absorb"), int(AbsorbSoundPlayer::MaxSimultaneousVoices));

    scope->Get<SoundService>().SetEnabled(false);
    audio.PlaySound(AudioType::PieceClose);
    EXPECT_EQ(sounds.CountPlaying("piece_close"), 0);
}

TEST(Music, PlaysWhileThePlayerWantsIt) {
    const BoardRun run;
    auto& music = Scenes::Get().Services().Get<MusicService>();
    EXPECT_EQ(Sounds::Get().CountPlaying("music"), 0);
    music.SetEnabled(true);
    EXPECT_EQ(Sounds::Get().CountPlaying("music"), 1);
    music.SetEnabled(false);
    EXPECT_EQ(Sounds::Get().CountPlaying("music"), 0);
}
