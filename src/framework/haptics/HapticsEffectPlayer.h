#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/RemoteConfigProvider.h"
#include "framework/records/Record.h"

#include <map>
#include <memory>
#include <string>

class HapticsSettings;
class IHapticsService;

// A short track of pulses. Each character is one step of 60 ms: "1" subtle, "2" normal, "3" strong, all
// others silent. While a track runs, effects of lower priority are left out.
struct HapticEffect {
    std::string id;
    int priority = 0;
    std::string track = "1";
};

// Remote tracks that take the place of the effects' own, by their ids.
struct HapticsEffectConfig {
    std::string experiment = "default";
    std::map<std::string, std::string> effects;
    RECORD(HapticsEffectConfig, (experiment), (effects))
};

// Plays one effect at a time, and none unless haptics are available and switched on.
class HapticsEffectPlayer : public Kept {
public:
    HapticsEffectPlayer(IHapticsService& haptics, HapticsSettings& settings,
                        RemoteConfigProviderFactory& configs);

    void Play(const HapticEffect& effect);

private:
    using Playing = std::shared_ptr<const HapticEffect>;

    Task<> PlayTrack(Playing effect);

    IHapticsService& _haptics;
    HapticsSettings& _settings;
    std::unique_ptr<IConfigProvider<HapticsEffectConfig>> _config;
    Playing _playing;
};
