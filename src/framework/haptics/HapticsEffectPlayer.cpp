/*
 * Turns an effect into timed pulses on the haptics service. Play decides whether the effect may
 * start, applies a remote track and hands a copy to PlayTrack, a coroutine that waits between
 * steps. Both share _playing, whose pointer tells a running track whether it is still the current
 * one.
 */
#include "framework/haptics/HapticsEffectPlayer.h"

#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "framework/haptics/HapticsSettings.h"
#include "framework/haptics/IHapticsService.h"

constexpr double StepSeconds = 0.06;

HapticsEffectPlayer::HapticsEffectPlayer(IHapticsService& haptics, HapticsSettings& settings,
                                         RemoteConfigProviderFactory& configs)
    : _haptics(haptics),
      _settings(settings),
      _config(configs.Create<HapticsEffectConfig>("haptics_effects_config")) {}

void HapticsEffectPlayer::Play(const HapticEffect& effect) {
    // An effect of equal priority replaces the running one, which also ends if the settings then
    // forbid the new effect.
    if (_playing && effect.priority < _playing->priority) return;
    _playing.reset();
    if (_settings.GetStatus() != HapticStatus::Enabled) return;

    // A new object for each call, so replaying the same effect still ends the earlier run:
    // PlayTrack compares pointers, not ids.
    auto playing = std::make_shared<HapticEffect>(effect);
    const auto& remoteTracks = _config->GetConfig()->effects;
    if (const auto track = remoteTracks.find(effect.id); track != remoteTracks.end())
        playing->track = track->second;
    _playing = playing;
    PlayTrack(std::move(playing)).Forget();
}

// Stops when another effect replaces this one. Steps are timed from the start, so frame delays don't add up.
Task<> HapticsEffectPlayer::PlayTrack(Playing effect) {
    const double start = Clock::Get().UnscaledTime();
    for (std::size_t step = 0; step < effect->track.size(); ++step) {
        const char pulse = effect->track[step];
        if (pulse >= '1' && pulse <= '3')
            Guarded("HapticsEffectPlayer", [&] { _haptics.Play(static_cast<HapticType>(pulse - '1')); });
        // Step 0 ends at start + 0.06 s and step 1 at start + 0.12 s, however late the frame came.
        const double end = start + double(step + 1) * StepSeconds;
        co_await UnscaledSeconds(end - Clock::Get().UnscaledTime());
        if (_playing != effect) co_return;
    }
    _playing.reset();
}
