/*
 * Provides the fixture for haptics tests, with in-memory fakes for the remote configuration,
 * analytics and the vibrator, and real storage in a temporary folder. Time stands still until a
 * test asks for pulses; then the clock and the scheduler are stepped together and the vibrator's
 * record is handed over.
 */
#pragma once

#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "framework/TemporaryFolder.h"
#include "framework/config/IRemoteConfigClient.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "framework/haptics/HapticsSettings.h"
#include "framework/haptics/IHapticsService.h"

#include <gtest/gtest.h>

// The services that haptic effects need. Remote values allow haptics; the vibrator records each pulse.
class HapticsTest : public testing::Test {
protected:
    HapticsTest() { Clock::Get().Hold({}); }
    // The clock and the scheduler are shared by the whole process, so they are reset for the next
    // test.
    ~HapticsTest() override { ResetProcessWide(); }

    // Runs frames of 25 ms.
    std::string PulsesWithin(int milliseconds) {
        // Time is rounded up to whole frames, so 30 ms would run two. The clock moves before the
        // frame, which lets waiting tasks see the new time.
        for (int passed = 0; passed < milliseconds; passed += 25) {
            Clock::Get().Advance(0.025);
            Scheduler::Get().RunFrame();
        }
        // Emptying the record means that each call returns just the pulses since the last one,
        // including one played right before the call.
        return std::exchange(vibrator.pulses, {});
    }

    struct RemoteValues : IRemoteConfigClient {
        Task<> SetSettings(Settings) override { return {}; }
        Task<bool> FetchAndActivate() override { return false; }
        Task<> Fetch(TimeSpan) override { return {}; }
        Task<bool> Activate() override { return false; }
        std::string GetText(std::string_view key) const override {
            const auto found = values.find(key);
            return found == values.end() ? "" : found->second;
        }
        DateTime GetLastFetchTime() const override { return DateTime::FromUnixSeconds(0); }

        std::map<std::string, std::string, std::less<>> values = {{"haptics_enable", "true"}};
    };

    struct EventNames : IAnalytics {
        void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>&) override {
            events.emplace_back(name);
        }
        void SetUserProperty(std::string_view, const AnalyticsValue&) override {}
        void SetActiveExperiments(const std::vector<ExperimentInfo>&) override {}

        std::vector<std::string> events;
    };

    // Each pulse with its time in milliseconds.
    struct Vibrator : IHapticsService {
        bool IsAvailable() override { return true; }
        void Play(HapticType type) override {
            // One is added so that the number matches the digit in a track: "3" is recorded as
            // ":3". Rounding hides the small errors of summed frame times.
            pulses += fmt::format("{}:{} ", std::lround(Clock::Get().UnscaledTime() * 1000), int(type) + 1);
        }

        std::string pulses;
    };

    // The order matters: members are initialized from top to bottom, and the later ones take the
    // earlier ones as arguments.
    TemporaryFolder folder;
    StorageFactory storages{folder.Path()};
    RemoteValues remote;
    EventNames analytics;
    Vibrator vibrator;
    RemoteConfigService service{remote};
    RemoteConfigProviderFactory configs{service, storages, analytics};
};
