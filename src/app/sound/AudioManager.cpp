/*
 * Plays sound effects by deriving the clip's name from the enum name. Types in Rows have numbered
 * clips and go through PlayMultiSound(); the others go through PlaySound(). Each of the two
 * ignores the other's types.
 */
#include "app/sound/AudioManager.h"

#include "app/sound/SoundSwitches.h"
#include "engine/core/Clock.h"
#include "engine/sound/Sounds.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string>

constexpr double RepeatBlockSeconds = 0.1;
constexpr int ClipsInRow = 6;
constexpr std::array Rows = {AudioType::IceLayerHit, AudioType::CrateHit, AudioType::LockKey};

// "IceLayerHit" is played from ice_layer_hit.wav.
static std::string ClipName(AudioType type) {
    std::string name;
    for (const char letter : EnumName(type)) {
        const bool isCapital = letter >= 'A' && letter <= 'Z';
        // No underscore before the first letter.
        if (isCapital && !name.empty()) name += '_';
        name += isCapital ? char(letter - 'A' + 'a') : letter;
    }
    return name;
}

static bool HasRow(AudioType type) {
    return std::ranges::find(Rows, type) != Rows.end();
}

void AudioManager::PlaySound(AudioType type) {
    if (_sounds.IsEnabled() && !HasRow(type)) Sounds::Get().Play(ClipName(type));
}

void AudioManager::PlayMultiSound(AudioType type, int index) {
    if (!_sounds.IsEnabled() || !HasRow(type)) return;
    // Index 7 gives clip 2, and so does -7. Taking the remainder first keeps std::abs() within
    // range for the lowest int.
    const int clip = std::abs(index % ClipsInRow) + 1;
    Sounds::Get().Play(ClipName(type) + "_" + std::to_string(clip));
}

void AudioManager::PlayRepeatSound(AudioType type) {
    const double now = Clock::Get().UnscaledTime();
    // The time is shared by all types, so a different sound within the 0.1 seconds is dropped too.
    if (now - _lastPlayTime < RepeatBlockSeconds) return;
    _lastPlayTime = now;
    PlaySound(type);
}
