/*
 * Plays a clip at a given pitch if sounds are enabled, on an idle voice if there is one.
 */
#include "sound/AbsorbSoundPlayer.h"

#include "sound/SoundSettings.h"

#include <algorithm>

constexpr float Volume = 0.65f;  // quieter, because it is the most frequent sound

void AbsorbSoundPlayer::Play(std::string_view clip, float pitch) {
    if (!_sounds.IsEnabled()) return;
    auto voice = std::ranges::find_if_not(_voices, &Voice::IsPlaying);
    if (voice == _voices.end()) {
        // When all are busy, voices are cut in turn, so no single one is interrupted each time.
        voice = _voices.begin() + std::ptrdiff_t(_nextStealIndex++ % _voices.size());
        voice->Stop();
    }
    *voice = Sounds::Get().Play(clip, {.volume = Volume, .pitch = pitch});
}
