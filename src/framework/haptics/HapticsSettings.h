#pragma once

#include "framework/config/RemoteConfigProvider.h"
#include "framework/records/Record.h"
#include "framework/storage/StorageFactory.h"

#include <memory>

class IHapticsService;

enum class HapticStatus {
    Unavailable,  // nothing plays, and the player sees no switch
    Enabled,
    Disabled,
};

// The player's switch for vibration, on devices that can and while remote configuration allows it.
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
