#pragma once

#include "engine/sound/Sounds.h"

#include <array>
#include <cstddef>
#include <string_view>

class SoundService;

// Many balls can be swallowed within a moment. Only a few of them are heard together: a further one takes the
// voice of the oldest.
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
