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

// Plays the real game without a window. Time, date included, moves only when the test says so; fingers are
// scripted; what the game stores lies in a folder of its own. Each stage begins as a fresh start of the
// program. An error in the log that the test has not expected fails it.
class Stage {
public:
    static constexpr double FrameSeconds = 1.0 / 60;

    Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;
    ~Stage();

    void Play(Scene scene) { Scenes::Get().Load(std::move(scene)); }
    // An empty scene to put objects into, for tests that need no more.
    SceneObject& PlayEmpty();
    // Ends the program and starts it again with the same stored data.
    void Restart();
    // The same when the system ends it without a word: what has been stored until now is all that is left.
    void Kill();

    void Frame(double seconds = FrameSeconds);
    void Run(double seconds);
    // Runs until the test holds; false when it didn't in time.
    bool RunUntil(const std::function<bool()>& test, double mostSeconds = 30);

    // Fingers, in pixels from the lower left corner. Each call runs the frames that it takes.
    void Press(glm::vec2 position, int finger = 0);
    void Move(glm::vec2 position, int finger = 0);
    void Release(int finger = 0);
    void Tap(glm::vec2 position);
    void Drag(glm::vec2 from, glm::vec2 to, double seconds);

    // Writes what a player would see now to build/pictures/NAME.png. Look at it.
    void SavePicture(std::string_view name);

    const std::vector<std::string>& LogLines() const { return _lines; }
    bool HasLogged(std::string_view part) const;
    // The next error with this text in it is no failure; one that never comes is.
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
    std::chrono::seconds _utcOffset{0};
    Subscription _log;
};
