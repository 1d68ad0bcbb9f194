#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/TemporaryFolder.h"
#include "framework/config/IRemoteConfigClient.h"
#include "framework/haptics/ConfiguredHapticEffect.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "framework/haptics/HapticsSettings.h"
#include "framework/haptics/IHapticsService.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

namespace {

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

// Records each pulse with its time in milliseconds.
struct Vibrator : IHapticsService {
    bool IsAvailable() override { return true; }
    void Play(HapticType type) override {
        pulses += fmt::format("{}:{} ", std::lround(Clock::Get().UnscaledTime() * 1000), int(type) + 1);
    }

    std::string pulses;
};

class HapticsTest : public testing::Test {
protected:
    HapticsTest() { Clock::Get().Hold({}); }
    ~HapticsTest() override { ResetProcessWide(); }

    // Runs frames of 25 ms.
    std::string PulsesWithin(int milliseconds) {
        for (int passed = 0; passed < milliseconds; passed += 25) {
            Clock::Get().Advance(0.025);
            Scheduler::Get().RunFrame();
        }
        return std::exchange(vibrator.pulses, {});
    }

    TemporaryFolder folder;
    StorageFactory storages{folder.Path()};
    RemoteValues remote;
    EventNames analytics;
    Vibrator vibrator;
    RemoteConfigService service{remote};
    RemoteConfigProviderFactory configs{service, storages, analytics};
};

TEST_F(HapticsTest, TracksKeepTheirPaceAndYieldToWhatMattersMore) {
    HapticsSettings settings(vibrator, storages, configs, analytics);
    const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);

    player->Play({.id = "close", .priority = 5, .track = "3-211"});
    player->Play({.id = "step", .priority = 4, .track = "1"});
    EXPECT_EQ(PulsesWithin(400), "0:3 125:2 200:1 250:1 ");

    player->Play({.id = "close", .priority = 5, .track = "333"});
    PulsesWithin(50);
    player->Play({.id = "win", .priority = 5, .track = "22"});
    EXPECT_EQ(PulsesWithin(150), "450:2 525:2 ");
    player->Play({.id = "step", .priority = 0, .track = "1"});
    EXPECT_EQ(PulsesWithin(100), "600:1 ");
}

TEST_F(HapticsTest, SwitchingOffInMidTrackRefusesNothingLater) {
    HapticsSettings settings(vibrator, storages, configs, analytics);
    const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
    player->Play({.id = "close", .priority = 9, .track = "3333333"});
    analytics.events.clear();
    settings.SetSetting(true);
    EXPECT_TRUE(analytics.events.empty());
    settings.SetSetting(false);
    EXPECT_EQ(analytics.events, std::vector<std::string>{"settings_change"});
    EXPECT_EQ(HapticsSettings(vibrator, storages, configs, analytics).GetStatus(), HapticStatus::Disabled);
    player->Play({.id = "win", .priority = 9, .track = "222"});
    EXPECT_EQ(PulsesWithin(100), "0:3 ");

    settings.SetSetting(true);
    player->Play({.id = "step", .priority = 0, .track = "1"});
    EXPECT_EQ(PulsesWithin(100), "100:1 ");
}

TEST_F(HapticsTest, RemoteConfigurationAllowsHapticsAndChoosesTracks) {
    remote.values["haptics_effects_config"] = R"({"effects": {"close": "22"}})";
    for (const auto& [isAllowed, pulses] : {std::pair("true", "0:2 75:2 "), {"false", ""}}) {
        remote.values["haptics_enable"] = isAllowed;
        HapticsSettings settings(vibrator, storages, configs, analytics);
        const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
        player->Play({.id = "close"});
        EXPECT_EQ(PulsesWithin(200), pulses);
        EXPECT_EQ(settings.GetStatus(),
                  *isAllowed == 't' ? HapticStatus::Enabled : HapticStatus::Unavailable);
    }
}

// A finger presses the button in the middle of the screen, leaves it, comes back and lets go.
TEST_F(HapticsTest, AButtonIsFeltWhenItSaysSo) {
    constexpr glm::vec2 Middle{540, 1170}, Beside{540, 200};
    const std::pair<PlayType, std::size_t> cases[] = {
        {PlayType::OnEnable, 1},
        {PlayType::OnDisable, 1},
        {PlayType::OnClick, 1},
        {PlayType::OnRelease, 1},
        {PlayType::OnPointerEnter, 2},
        {PlayType::OnPointerExit, 2},
        {PlayType::OnClick | PlayType::OnRelease, 2},
    };
    for (const auto& [playType, pulses] : cases) {
        Stage stage;
        HapticsSettings settings(vibrator, storages, configs, analytics);
        const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
        SceneObject* button = nullptr;
        stage.Play({"Game", [&, playType = playType](SceneObject& root, ContainerBuilder& services) {
                        services.AddExisting(*player);
                        SceneObject& canvas = root.AddChild("Canvas");
                        canvas.Add<Canvas>();
                        button = &canvas.AddChild("Button");
                        button->Add<UIRect>({.size{200, 100}});
                        button->Add<Image>();
                        button->Add<ConfiguredHapticEffect>({.playType = playType});
                    }});
        stage.Frame();
        stage.Press(Middle);
        stage.Move(Beside);
        stage.Move(Middle);
        stage.Release();
        button->SetActive(false);
        EXPECT_EQ(std::ranges::count(std::exchange(vibrator.pulses, {}), ':'), pulses) << int(playType);
    }
}

}  // namespace
