/*
 * Keeps both switches as integers in the preferences and reads them there on each call, without a
 * cached copy.
 */
#include "sound/SoundSettings.h"

#include "engine/device/Preferences.h"

constexpr std::string_view SoundKey = "settings_sound_enabled";
constexpr std::string_view MusicKey = "settings_music_enabled";

bool SoundService::IsEnabled() const {
    return Preferences::Get().GetInt(SoundKey, 1) == 1;
}

void SoundService::SetEnabled(bool isEnabled) {
    Preferences::Get().SetInt(SoundKey, isEnabled);
}

bool MusicService::IsEnabled() const {
    return Preferences::Get().GetInt(MusicKey, 0) == 1;
}

void MusicService::SetEnabled(bool isEnabled) {
    // Stored before the event, so a listener that calls IsEnabled gets the new value.
    Preferences::Get().SetInt(MusicKey, isEnabled);
    OnEnabledChanged(isEnabled);
}
