/*
 * Controls the life of the game under test. Begin and End enclose one run of it, and Restart and
 * Kill chain such runs over the same data folder, with the clock going on where it stopped.
 * Touches, Run and RunUntil advance the game through Frame, which passes its seconds to the frame
 * loop. Log lines arrive in Hear, which matches errors with the expected ones; those left at the
 * end fail the test.
 */
#include "stage/Stage.h"

#include "engine/core/ProcessWide.h"
#include "engine/core/Random.h"
#include "engine/device/DataFile.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/loop/FrameLoop.h"

#include <gtest/gtest.h>

#include <dlfcn.h>
#include <link.h>
#include <stdlib.h>

#include <algorithm>

// Works around a crash of the leak check, which misreads thread-local memory at the end of sound tests.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

// Graphics drivers compile programs while the game draws. On a busy machine the leak check sometimes reports
// memory that they still use.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:<unknown module>\n"
           "leak:libLLVM\n"
           "leak:_dri.so\n";
}

// A Tuesday noon.
constexpr Clock::Moment FirstMoment{std::chrono::sys_days(std::chrono::year(2024) / 6 / 18) +
                                    std::chrono::hours(12)};

Stage::Stage() : _now(FirstMoment) {
    std::string folder = (std::filesystem::temp_directory_path() / "brindlemoor-XXXXXX").string();
    // mkdtemp writes the final name into the string itself. The folder must be known before Begin,
    // which hands it to the device.
    if (!mkdtemp(folder.data())) throw std::runtime_error("No temporary folder can be made");
    _dataFolder = folder;
    Begin();
}

Stage::~Stage() {
    // Writes are finished in here, so the folder can't be removed earlier.
    End();
    std::filesystem::remove_all(_dataFolder);
    for (const std::string& expected : _expectedErrors)
        ADD_FAILURE() << "No error was logged with: " << expected;
}

void Stage::Begin() {
    ResetProcessWide();
    // Subscribed before the device is set up, so that errors logged from there on are heard.
    _log = Log::OnLine().Subscribe(this, &Stage::Hear);
    Clock::Get().Hold(_now, _utcOffset);
    Device::Get().SetDataFolder(_dataFolder);
    Device::Get().SetOnline(true);
    FrameLoop::Get().SetDrawing(false);
    Random::Get().Seed(1);
}

void Stage::End() {
    // The time is read before the reset, because Begin holds the next run at this moment.
    _now = Clock::Get().Now();
    _utcOffset = Clock::Get().UtcOffset();
    Scenes::Get().Quit();
    ResetProcessWide();
    DataFile::FinishWrites();
    // Released last, so the subscription is still held while the scenes quit and writes finish.
    _log = {};
}

void Stage::Restart() {
    End();
    Begin();
}

void Stage::Kill() {
    DataFile::FinishWrites();
    const std::filesystem::path left = _dataFolder.string() + "-left";
    // The copy is taken before End, since quitting may store more data. That later state is then
    // thrown away and the copy takes its place.
    std::filesystem::copy(_dataFolder, left, std::filesystem::copy_options::recursive);
    End();
    std::filesystem::remove_all(_dataFolder);
    std::filesystem::rename(left, _dataFolder);
    Begin();
}

SceneObject& Stage::PlayEmpty() {
    Play({"Empty", [](SceneObject&, ContainerBuilder&) {}});
    return Scenes::Get().Root();
}

void Stage::Frame(double seconds) {
    FrameLoop::Get().Run(seconds);
}

void Stage::Run(double seconds) {
    // Rounded, because a quotient such as 11.999 would otherwise lose a frame.
    for (int frames = int(std::lround(seconds / _frameSeconds)); frames > 0; --frames) Frame();
}

bool Stage::RunUntil(const std::function<bool()>& test, double maxSeconds) {
    // The test is asked before the first frame, so if it is already true, no time passes.
    for (double passed = 0; !test(); passed += _frameSeconds) {
        if (passed >= maxSeconds) return false;
        Frame();
    }
    return true;
}

void Stage::Press(glm::vec2 position, int finger) {
    Input::Get().Press(finger, position);
    Frame();
}

void Stage::Move(glm::vec2 position, int finger) {
    Input::Get().Move(finger, position);
    Frame();
}

void Stage::Release(int finger) {
    // The finger lifts where it last was. Without such a touch, just a frame runs.
    if (const Touch* touch = Input::Get().Find(finger)) Input::Get().Release(finger, touch->position);
    Frame();
}

void Stage::Tap(glm::vec2 position) {
    Press(position);
    Release();
}

void Stage::Drag(glm::vec2 from, glm::vec2 to, double seconds) {
    Press(from);
    // At least one step, so that even a drag of 0 seconds arrives at its end point.
    const int frames = std::max(1, int(std::lround(seconds / _frameSeconds)));
    for (int i = 1; i <= frames; ++i) Move(from + (to - from) * (float(i) / float(frames)));
    Release();
}

// Keeps all libraries loaded. Otherwise memory that the graphics driver holds until exit counts as leaked.
static void KeepLibraries() {
    dl_iterate_phdr(
        [](dl_phdr_info* library, std::size_t, void*) {
            // RTLD_NOLOAD loads nothing new; it just lets RTLD_NODELETE apply to a library that is
            // already there.
            dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
            return 0;
        },
        nullptr);
}

void Stage::SavePicture(std::string_view name) {
    if (!Window::IsOpen()) {
        Window::Get().Open({.size = Device::Get().ScreenSize(), .isOffscreen = true});
        // Called after the window has opened, as libraries loaded later would be missed.
        KeepLibraries();
    }
    Painter::Get().SavePicture("build/pictures/" + std::string(name) + ".png");
}

bool Stage::HasLogged(std::string_view part) const {
    return std::any_of(_lines.begin(), _lines.end(),
                       [part](const std::string& line) { return line.find(part) != line.npos; });
}

void Stage::Hear(Log::Level level, std::string_view line) {
    _lines.emplace_back(line);
    if (level != Log::Level::Error) return;
    const auto expected =
        std::find_if(_expectedErrors.begin(), _expectedErrors.end(),
                     [line](const std::string& part) { return line.find(part) != line.npos; });
    if (expected != _expectedErrors.end())
        _expectedErrors.erase(expected);
    else
        ADD_FAILURE() << "The game logged an error: " << line;
}
