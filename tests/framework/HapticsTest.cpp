/*
 * Plays haptic tracks against the fixture's held clock and compares the recorded pulses as
 * "time:strength" texts. The cases cover the pace of a track, which effect wins when two overlap,
 * the player's own switch, and remote values that forbid haptics or supply tracks. Times run on
 * through a test, so later expectations start where the earlier frames ended.
 */
#include "framework/HapticsTest.h"

TEST_F(HapticsTest, TracksKeepTheirPaceAndYieldToHigherPriorities) {
    HapticsSettings settings(vibrator, storages, configs, analytics);
    const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);

    player->Play({.id = "close", .priority = 5, .track = "3-211"});
    // Dropped, since a track of higher priority is still playing.
    player->Play({.id = "step", .priority = 4, .track = "1"});
    EXPECT_EQ(PulsesWithin(400), "0:3 125:2 200:1 250:1 ");

    player->Play({.id = "close", .priority = 5, .track = "333"});
    PulsesWithin(50);
    // Equal priority is enough to take over: at 450 ms the new track replaces the rest of "333".
    // It is over by 600 ms, when even priority 0 gets through.
    player->Play({.id = "win", .priority = 5, .track = "22"});
    EXPECT_EQ(PulsesWithin(150), "450:2 525:2 ");
    player->Play({.id = "step", .priority = 0, .track = "1"});
    EXPECT_EQ(PulsesWithin(100), "600:1 ");
}

TEST_F(HapticsTest, SwitchingOffDuringATrackDoesNotBlockLaterOnes) {
    HapticsSettings settings(vibrator, storages, configs, analytics);
    const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
    player->Play({.id = "close", .priority = 9, .track = "3333333"});
    analytics.events.clear();
    // Haptics are on already, so setting the same value again must not log a change.
    settings.SetSetting(true);
    EXPECT_TRUE(analytics.events.empty());
    settings.SetSetting(false);
    EXPECT_EQ(analytics.events, std::vector<std::string>{"settings_change"});
    // A second settings object on the same storage sees the choice, so it has been saved.
    EXPECT_EQ(HapticsSettings(vibrator, storages, configs, analytics).GetStatus(), HapticStatus::Disabled);
    player->Play({.id = "win", .priority = 9, .track = "222"});
    EXPECT_EQ(PulsesWithin(100), "0:3 ");

    settings.SetSetting(true);
    // Priority 0 gets through only if neither the interrupted track nor the one refused while
    // switched off still holds its priority of 9.
    player->Play({.id = "step", .priority = 0, .track = "1"});
    EXPECT_EQ(PulsesWithin(100), "100:1 ");
}

TEST_F(HapticsTest, RemoteConfigurationAllowsHapticsAndChoosesTracks) {
    remote.values["haptics_effects_config"] = R"({"effects": {"close": "22"}})";
    for (const auto& [isAllowed, pulses] : {std::pair("true", "0:2 75:2 "), {"false", ""}}) {
        remote.values["haptics_enable"] = isAllowed;
        HapticsSettings settings(vibrator, storages, configs, analytics);
        const auto player = MakeKept<HapticsEffectPlayer>(vibrator, settings, configs);
        // No track is given here, so the one from the remote configuration is played.
        player->Play({.id = "close"});
        EXPECT_EQ(PulsesWithin(200), pulses);
        EXPECT_EQ(settings.GetStatus(),
                  *isAllowed == 't' ? HapticStatus::Enabled : HapticStatus::Unavailable);
    }
}
