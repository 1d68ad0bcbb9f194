/*
 * Keeps both switches as integers in the preferences, where each change is saved at once.
 */
#include "sound/SoundSwitches.h"

#include "engine/device/Preferences.h"

constexpr std::string_view SoundKey = "settings_sound_enabled";
constexpr std::string_view MusicKey = "settings_music_enabled";

// Both setters go through here, so that no write is left without its Save.
static void Store(std::string_view key, bool isEnabled) {
    Preferences::Get().SetInt(key, isEnabled);
    Preferences::Get().Save();
}

bool SoundService::IsEnabled() const {
    return Preferences::Get().GetInt(SoundKey, 1) == 1;
}

void SoundService::SetEnabled(bool isEnabled) {
    Store(SoundKey, isEnabled);
}

bool MusicService::IsEnabled() const {
    return Preferences::Get().GetInt(MusicKey, 0) == 1;
}

void MusicService::SetEnabled(bool isEnabled) {
    // Stored before the event, so listeners that call IsEnabled get the new value.
    Store(MusicKey, isEnabled);
    OnEnabledChanged(isEnabled);
}
