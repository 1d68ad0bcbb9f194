#pragma once

#include "framework/config/RemoteConfigProvider.h"
#include "framework/records/Record.h"
#include "framework/storage/StorageFactory.h"

#include <memory>

class IHapticsService;

enum class HapticStatus {
    Unavailable,  // nothing plays, and the setting is hidden
    Enabled,
    Disabled,
};

// The player's vibration setting. Unavailable without a vibration motor or if disabled remotely.
class HapticsSettings {
public:
    HapticsSettings(IHapticsService& haptics, StorageFactory& storages, RemoteConfigProviderFactory& configs,
                    IAnalytics& analytics);

    void SetSetting(bool enabled);
    HapticStatus GetStatus();

private:
    struct Settings {
        bool enabled = false;
        RECORD(Settings, (enabled))
    };

    IHapticsService& _haptics;
    IAnalytics& _analytics;
    std::unique_ptr<IStorage<Settings>> _settings;
    std::unique_ptr<IConfigProvider<bool>> _isAllowed;
};
