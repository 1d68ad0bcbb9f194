/*
 * Checks what the engine keeps between runs, how it follows the environment, and how it turns raw
 * finger events into touches per frame. The preferences tests restart the stage to read back the
 * file. The input tests either use the stage's helpers or queue events directly and then play
 * single frames.
 */
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <fstream>

TEST(Preferences, OutliveTheRun) {
    Stage stage;
    Preferences::Get().SetInt("level", 7);
    Preferences::Get().SetText("name", "Ünal \"2\"");
    Preferences::Get().SetInt("gone", 1);
    // Plays a frame while "gone" still exists, so the deletion comes as a separate, later change.
    stage.Frame();
    Preferences::Get().Delete("gone");
    stage.Restart();
    EXPECT_EQ(Preferences::Get().GetInt("level"), 7);
    EXPECT_EQ(Preferences::Get().GetText("name"), "Ünal \"2\"");
    EXPECT_FALSE(Preferences::Get().Has("gone"));
    // A value of another type counts as missing, so the fallback is returned.
    EXPECT_EQ(Preferences::Get().GetInt("name", 3), 3);

    // Waits for pending writes, which could otherwise replace the damaged file written next.
    DataFile::FinishWrites();
    std::ofstream(stage.DataFolder() / "preferences.json") << "{\"level\": 7";
    stage.Restart();
    EXPECT_FALSE(Preferences::Get().Has("level"));
    EXPECT_TRUE(stage.HasLogged("preferences.json cannot be read"));
}

TEST(Device, FollowsChangesOfTheTimeZone) {
    Stage stage;
    const Clock clock;  // not held
    const auto offsetIn = [&](const char* zone) {
        // The new zone is picked up on the return from a pause, so the variable changes in
        // between.
        Device::Get().SetPaused(true);
        setenv("TZ", zone, 1);
        Device::Get().SetPaused(false);
        return clock.UtcOffset();
    };
    // In this notation the sign is reversed: UTC-5 is a zone five hours ahead of UTC.
    EXPECT_EQ(offsetIn("UTC-5"), std::chrono::hours(5));
    EXPECT_EQ(offsetIn("UTC"), std::chrono::hours(0));
}

TEST(Device, KeepsDataWhereTheDesktopWantsIt) {
    const Stage stage;
    const std::string home = stage.DataFolder() / "home", other = stage.DataFolder() / "other";
    setenv("HOME", home.c_str(), 1);
    for (const std::string& dataHome : {std::string(), std::string("relative"), other}) {
        setenv("XDG_DATA_HOME", dataHome.c_str(), 1);
        // Only an absolute XDG_DATA_HOME is used. Otherwise the folder lies below HOME.
        const std::string expected = dataHome == other ? other : home + "/.local/share";
        EXPECT_EQ(Device().DefaultDataFolder(), expected + "/game/") << dataHome;
    }
}

TEST(Input, IgnoresARestingThumb) {
    Stage stage;
    const Input& input = Input::Get();
    EXPECT_TRUE(input.IsAtRest());
    stage.Press({50, 50});
    // The thumb jumps 4 pixels each frame but never gets farther than that from where it began.
    // The other finger moves only 1 pixel a frame, yet ends 59 away, so the total distance matters
    // rather than the speed.
    for (int frame = 0; frame < 60; ++frame) stage.Move({50 + 4 * (frame % 2), 50});
    EXPECT_TRUE(input.IsAtRest()) << "it rolls a little";
    stage.Press({500, 50}, 1);
    for (int frame = 0; frame < 60; ++frame) stage.Move({500 + frame, 50}, 1);
    EXPECT_FALSE(input.IsAtRest()) << "the other hand drags, though slowly";
    stage.Release(1);
    stage.Frame();
    EXPECT_TRUE(input.IsAtRest());
}

TEST(Input, LosesNoTapBetweenTwoFrames) {
    Stage stage;
    Input& input = Input::Get();
    // Plays a frame and writes each touch as finger, phase letter and x. The letter is picked by
    // the number of the phase, so the string must follow the order of the enum.
    const auto phases = [&] {
        stage.Frame();
        std::string seen;
        for (const Touch& touch : input.Touches())
            seen += std::to_string(touch.finger) + "BMSEC"[int(touch.phase)] +
                    std::to_string(int(touch.position.x)) + " ";
        return seen;
    };
    input.Press(0, {10, 0});
    input.Move(0, {12, 0});
    input.Release(0, {13, 0});
    input.Press(0, {20, 0});
    input.Press(1, {50, 0});
    // A finger's press and release are never reported in the same frame. The release waits for the
    // second frame, taking in the move on its way to 13, and the next press of the same finger for
    // the third. Finger 1 isn't held up by this.
    EXPECT_EQ(phases(), "0B10 1B50 ");
    EXPECT_EQ(phases(), "0E13 1S50 ");
    EXPECT_EQ(phases(), "1S50 0B20 ");
    // Releases aren't reported while the player is away, so all touches are cancelled, even new ones.
    input.Press(2, {70, 0});
    input.CancelAll();
    // Finger 2 was never reported as pressed, so it isn't reported as cancelled either.
    EXPECT_EQ(phases(), "1C50 0C20 ");
    EXPECT_EQ(phases(), "");
}
