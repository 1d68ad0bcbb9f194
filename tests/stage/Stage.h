#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

#include <chrono>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include <glm/vec2.hpp>

// Runs the real game without a window, with a held clock, scripted touches and a temporary data folder. Each
// stage starts like a fresh process; unexpected errors in the log fail the test.
class Stage {
public:
    static constexpr double FrameSeconds = 1.0 / 60;

    Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;
    ~Stage();

    void Play(Scene scene) { Scenes::Get().Load(std::move(scene)); }
    // Loads an empty scene and returns its root, for tests that need no more.
    SceneObject& PlayEmpty();
    // Restarts the game with the same stored data.
    void Restart();
    // Restarts the game as if the system had killed it: only data that was already stored survives.
    void Kill();

    void Frame() { Frame(_frameSeconds); }
    void Frame(double seconds);
    // Changes the length of all further frames. Long ones simulate many hours of play in a few seconds.
    void SetFrameSeconds(double seconds) { _frameSeconds = seconds; }
    void Run(double seconds);
    // Runs until the test is true. Returns false if that takes too long.
    bool RunUntil(const std::function<bool()>& test, double maxSeconds = 30);

    // Touches, in pixels from the lower left corner. Each call runs the frames that it needs.
    void Press(glm::vec2 position, int finger = 0);
    void Move(glm::vec2 position, int finger = 0);
    void Release(int finger = 0);
    void Tap(glm::vec2 position);
    void Drag(glm::vec2 from, glm::vec2 to, double seconds);

    // Saves a screenshot as build/pictures/NAME.png, to be checked by eye.
    void SavePicture(std::string_view name);

    const std::vector<std::string>& LogLines() const { return _lines; }
    bool HasLogged(std::string_view part) const;
    // Expects an error with this text. The test fails if it never occurs.
    void ExpectError(std::string part) { _expectedErrors.push_back(std::move(part)); }

    const std::filesystem::path& DataFolder() const { return _dataFolder; }

private:
    void Begin();
    void End();
    void Hear(Log::Level level, std::string_view line);

    std::filesystem::path _dataFolder;
    std::vector<std::string> _lines;
    std::vector<std::string> _expectedErrors;
    Clock::Moment _now;
    double _frameSeconds = FrameSeconds;
    std::chrono::seconds _utcOffset{0};
    Subscription _log;
};
