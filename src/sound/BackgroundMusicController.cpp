/*
 * Keeps one looping voice in step with the music setting, first from its current value and then
 * from each change event.
 */
#include "sound/BackgroundMusicController.h"

#include "engine/container/Resolver.h"
#include "sound/SoundSettings.h"

void BackgroundMusicController::Inject(Resolver& services) {
    services.Fill(_music);
}

void BackgroundMusicController::OnStart() {
    Listen(_music->OnEnabledChanged, &BackgroundMusicController::SetPlaying);
    SetPlaying(_music->IsEnabled());
}

void BackgroundMusicController::SetPlaying(bool isPlaying) {
    // Stopping first keeps a repeated enable from starting a second loop.
    _voice.Stop();
    if (isPlaying) _voice = Sounds::Get().Play(_settings.clip, {.volume = _settings.volume, .loops = true});
}
