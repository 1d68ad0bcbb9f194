#pragma once

#include "engine/sound/Sounds.h"

#include <array>
#include <cstddef>
#include <string_view>

class SoundService;

// Limits the number of simultaneous sounds, because many balls can be absorbed at once. Further sounds
// replace the playing ones in turn.
class AbsorbSoundPlayer {
public:
    static constexpr std::size_t MaxSimultaneousVoices = 3;

    explicit AbsorbSoundPlayer(SoundService& sounds) : _sounds(sounds) {}

    void Play(std::string_view clip, float pitch);

private:
    SoundService& _sounds;
    std::array<Voice, MaxSimultaneousVoices> _voices;
    std::size_t _nextStealIndex = 0;
};
