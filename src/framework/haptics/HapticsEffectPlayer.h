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
// others silent. Effects of lower priority than the running one are ignored.
struct HapticEffect {
    std::string id;
    int priority = 0;
    std::string track = "1";
};

// Remote tracks that override those of the effects, by effect id.
struct HapticsEffectConfig {
    std::string experiment = "default";
    std::map<std::string, std::string> effects;
    RECORD(HapticsEffectConfig, (experiment), (effects))
};

// Plays one effect at a time, if haptics are available and enabled.
class HapticsEffectPlayer : public Kept {
public:
    HapticsEffectPlayer(IHapticsService& haptics, HapticsSettings& settings,
                        RemoteConfigProviderFactory& configs);

    void Play(const HapticEffect& effect);
    // For optional effects: null plays nothing.
    void Play(const HapticEffect* effect) {
        if (effect) Play(*effect);
    }

private:
    using Playing = std::shared_ptr<const HapticEffect>;

    Task<> PlayTrack(Playing effect);

    IHapticsService& _haptics;
    HapticsSettings& _settings;
    std::unique_ptr<IConfigProvider<HapticsEffectConfig>> _config;
    Playing _playing;
};
