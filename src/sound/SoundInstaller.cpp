/*
 * Adds the setting services along with the two effect players, whose constructors take the
 * SoundService by reference.
 */
#include "sound/SoundInstaller.h"

#include "engine/container/Container.h"
#include "sound/AbsorbSoundPlayer.h"
#include "sound/AudioManager.h"
#include "sound/SoundSettings.h"

void RegisterSound(ContainerBuilder& builder) {
    builder.Add<SoundService>();
    builder.Add<MusicService>();
    builder.Add<AudioManager>();
    builder.Add<AbsorbSoundPlayer>();
}
