#include "sound/AudioManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Strings.h"
#include "engine/sound/Sounds.h"
#include "sound/SoundSettings.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string>

// Minimum time between two starts of the same clip. Without it, simultaneous events, such as ice cracking on
// many pieces, would add up to one loud sound.
constexpr double BlockSeconds = 0.03, RepeatBlockSeconds = 0.1;
constexpr int ClipsInRow = 6;
constexpr std::array Rows = {AudioType::IceLayerHit, AudioType::CrateHit, AudioType::LockKey};

// "IceLayerHit" is played from ice_layer_hit.wav.
static std::string ClipName(AudioType type) {
    return SnakeCase(EnumName(type));
}

static bool HasRow(AudioType type) {
    return std::ranges::find(Rows, type) != Rows.end();
}

// All clips are recorded equally loud, so frequent sounds are played more quietly than special ones.
static float VolumeOf(AudioType type) {
    using enum AudioType;
    switch (type) {
        case BallDrag:
        case Button:
        case PopupOpen:
        case PopupClose:
        case WheelTick:
            return 0.6f;
        case IceLayerHit:
        case CrateHit:
        case LockKey:
        case StitchTear:
            return 0.7f;
        default:
            return 0.9f;
    }
}

void AudioManager::PlaySound(AudioType type) {
    if (!HasRow(type)) Play(type, ClipName(type), BlockSeconds);
}

void AudioManager::PlayRepeatSound(AudioType type) {
    if (!HasRow(type)) Play(type, ClipName(type), RepeatBlockSeconds);
}

void AudioManager::PlayMultiSound(AudioType type, int index) {
    if (!HasRow(type)) return;
    const int clip = std::abs(index % ClipsInRow) + 1;
    Play(type, ClipName(type) + "_" + std::to_string(clip), BlockSeconds);
}

void AudioManager::Play(AudioType type, const std::string& clip, double blockSeconds) {
    if (!_sounds.IsEnabled()) return;
    const double now = Clock::Get().UnscaledTime();
    const auto [started, isNew] = _startedAt.try_emplace(clip, now);
    if (!isNew && now - started->second < blockSeconds) return;
    started->second = now;
    Sounds::Get().Play(clip, {.volume = VolumeOf(type)});
}
