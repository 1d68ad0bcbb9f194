/*
 * Combines the remote switch, the device's ability and the player's stored choice into one status.
 * The stored choice counts only if the other two allow haptics, and SetSetting changes nothing but
 * that choice.
 */
#include "framework/haptics/HapticsSettings.h"

#include "framework/haptics/IHapticsService.h"

HapticsSettings::HapticsSettings(IHapticsService& haptics, StorageFactory& storages,
                                 RemoteConfigProviderFactory& configs, IAnalytics& analytics)
    : _haptics(haptics),
      _analytics(analytics),
      _settings(storages.Create("Haptics/settings_", Settings{.enabled = true})),
      _isAllowed(configs.Create<bool>("haptics_enable", false)) {
    _analytics.SetUserProperty("haptics_supported", _haptics.IsAvailable());
}

void HapticsSettings::SetSetting(bool enabled) {
    // Without this check, setting the same value again would save it and log a change that didn't
    // happen.
    if (_settings->Load().enabled == enabled) return;
    _settings->Save({.enabled = enabled});
    _analytics.LogEvent(AnalyticsEventNames::SettingsChange, {{"type", "haptics"}, {"state", enabled}});
}

HapticStatus HapticsSettings::GetStatus() {
    if (!_isAllowed->GetConfig() || !_haptics.IsAvailable()) return HapticStatus::Unavailable;
    return _settings->Load().enabled ? HapticStatus::Enabled : HapticStatus::Disabled;
}
