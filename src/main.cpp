/*
 * Runs the game as a process: reads the options, locks the data folder, opens window and sound,
 * and plays frames until the limit or a request to quit. Options are read first because the lock
 * needs the folder and the link. A second start on the same folder hands its link to the running
 * game and ends. After the loop the scenes quit, the process-wide objects are reset and
 * outstanding writes are finished, in that order.
 */
#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#ifndef NDEBUG
#include "debug/DebugTools.h"
#endif
#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/DataFile.h"
#include "engine/device/DataFolderLock.h"
#include "engine/device/Device.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sounds.h"
#include "outside/ads/TestAds.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_locale.h>
#include <SDL2/SDL_stdinc.h>
#include <SDL2/SDL_timer.h>
#include <fmt/core.h>

#include <charconv>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <limits>
#include <memory>
#include <optional>
#include <string>

constexpr const char* Usage = R"(brindlemoor [OPTION]... [LINK]
  --data DIR       keep the player's data in this folder
  --frames N       end after so many frames
  --offscreen      draw without a window
  --picture FILE   write the last frame as a PNG
)";

constexpr double FrameSeconds = 1.0 / 60;
// Also bounds how long a second start waits for its answer while the game is paused.
constexpr int PausedWaitMilliseconds = 200;

struct Options {
    long frames = std::numeric_limits<long>::max();
    bool offscreen = false;
    std::string picture;
    // Empty until ReadOptions fills in the default folder.
    std::filesystem::path data;
};

// nullopt if the arguments are invalid. Device options are applied immediately.
static std::optional<Options> ReadOptions(int count, char** words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const char* value = i + 1 < count ? words[i + 1] : nullptr;
        if (word == "--offscreen") {
            options.offscreen = true;
        } else if (!word.starts_with("--")) {
            Device::Get().SetLaunchLink(std::string(word));
        } else if (!value) {
            return std::nullopt;
        } else {
            // Skips the value: in "--frames 10 --offscreen", i goes from 1 to 2 here and the loop
            // moves on to 3.
            ++i;
            // from_chars has to stop exactly here, so "60" is accepted and "60x" is refused.
            const char* end = value + std::strlen(value);
            if (word == "--data")
                options.data = value;
            else if (word == "--picture")
                options.picture = value;
            else if (word != "--frames" || std::from_chars(value, end, options.frames).ptr != end)
                return std::nullopt;
        }
    }
    if (options.data.empty()) options.data = Device::Get().DefaultDataFolder();
    return options;
}

static std::string PreferredLanguage() {
    // SDL allocates the list, so SDL_free has to release it. The result can be null, and only the
    // first, most preferred entry is used.
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), &SDL_free);
    return preferred && preferred->language ? preferred->language : "";
}

// Limits the frame rate where vsync doesn't, for example on faster screens. Short waits are left to vsync.
static void WaitForNextFrame(double frameBeganAt) {
    const double left = frameBeganAt + FrameSeconds - Clock::Get().RealTime();
    // After 5 ms of work about 11.7 ms are left, and the cast cuts the wait to 11 ms. After 14 ms
    // the 2.7 ms left are below the limit of about 4.2 ms.
    if (left > FrameSeconds / 4) SDL_Delay(unsigned(left * 1000));
}

// Also answers games that were started on the same data folder.
static void ReadEvents(DataFolderLock& lock) {
    Device& device = Device::Get();
    device.ReadSystemEvents();
    while (const auto link = lock.NextRefused()) {
        Window::Get().BringToFront();
        // A start without a link only brings the window to the front.
        if (!link->empty()) Guarded("Device", [&] { device.OnLink(*link); });
    }
}

// Saves before the system may end the process in the background.
static void WaitWhilePaused(DataFolderLock& lock) {
    Device& device = Device::Get();
    if (device.IsPaused()) DataFile::FinishWrites();
    while (device.IsPaused() && !device.IsQuitting()) {
        // Null leaves the event in the queue for ReadEvents. The timeout keeps the lock polled
        // even when no SDL event comes.
        SDL_WaitEventTimeout(nullptr, PausedWaitMilliseconds);
        ReadEvents(lock);
    }
}

static void Play(const Options& options, DataFolderLock& lock) {
    Device& device = Device::Get();
    const Subscription pause =
        device.OnPaused.Subscribe([](bool isPaused) { Sounds::Get().SetPaused(isPaused); });
    // Offscreen, frames run as fast as possible on a simulated clock.
    if (options.offscreen) Clock::Get().Hold(Clock::Get().Now(), Clock::Get().UtcOffset());

    TestAds::Get().fills = true;
    Scenes::Get().BuildApplication("Brindlemoor", &ProjectLifetimeScope);
#ifndef NDEBUG
    AddDebugTools();
#endif
    Scenes::Get().Load(BootScene(GameScene()));
    for (long frame = 0; frame < options.frames && !device.IsQuitting(); ++frame) {
        ReadEvents(lock);
        if (options.offscreen) {
            // A fixed step, so 60 frames advance the game by one second whatever the computer's
            // speed.
            FrameLoop::Get().Run(FrameSeconds);
            continue;
        }
        const double beganAt = Clock::Get().RealTime();
        FrameLoop::Get().Run();
        WaitForNextFrame(beganAt);
        WaitWhilePaused(lock);
    }
    lock.BeginClosing();
    // Done before Quit(), while the scenes of the last frame still exist.
    if (!options.picture.empty()) Painter::Get().SavePicture(options.picture);
    Scenes::Get().Quit();
}

int main(int count, char** words) try {
    Device& device = Device::Get();
    device.SetGameName(PRODUCT_NAME);
    const std::optional<Options> options = ReadOptions(count, words);
    if (!options) {
        fmt::print(stderr, "{}", Usage);
        return EXIT_FAILURE;
    }
    static DataFolderLock lock(options->data);  // static, so that it outlasts the last write
    // Fails if another game holds the folder. That game gets the link through NextRefused(), so
    // this one can end with success.
    if (!lock.Take(device.LaunchLink())) {
        fmt::print("{} is already running\n", PRODUCT_NAME);
        return EXIT_SUCCESS;
    }
    device.SetDataFolder(options->data);
    device.SetLanguage(PreferredLanguage());
    Window::Get().Open({.isOffscreen = options->offscreen});
    Sounds::Get().OpenDevice();
    Play(*options, lock);
    ResetProcessWide();
    // A failed last write shows in the exit code.
    return DataFile::FinishWrites() ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    DataFile::FinishWrites();  // after main(), failures could no longer be logged
    return EXIT_FAILURE;
}
