/*
 * Registers the sound classes with the container, so that others can receive them as dependencies.
 */
#include "app/sound/SoundInstaller.h"

#include "app/sound/AbsorbSoundPlayer.h"
#include "app/sound/AudioManager.h"
#include "app/sound/SoundSwitches.h"
#include "engine/container/Container.h"

void InstallSound(ContainerBuilder& builder) {
    builder.Add<SoundService>();
    builder.Add<MusicService>();
    builder.Add<AudioManager>();
    builder.Add<AbsorbSoundPlayer>();
}
