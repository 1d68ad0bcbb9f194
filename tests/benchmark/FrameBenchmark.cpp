// Prints the time to the first level and the cost of frames without drawing: on a full board, and every slow
// frame on the way from home through a level to its rewards and back.

#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/DataFile.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/ArtAtlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UIRect.h"
#include "framework/texts/LocalText.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "screens/home/NextLevelButton.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "ui-framework/navigation/Navigation.h"

#include <epoxy/gl.h>
#include <fmt/core.h>
#include <spdlog/spdlog.h>

#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <functional>
#include <limits>
#include <new>
#include <ranges>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// Grows with each call of the operator new below, which the usual array form calls too. Direct
// calls of malloc don't count.
static long allocations = 0;

// Replaces the operator for the whole program. The operators delete below must match it, because
// the memory comes from malloc.
void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

// Sixty cells of pieces around a free middle, forty balls, and a purple piece with room to move.
constexpr const char* FullBoard =
    "v1;g=9,15;e=7FFFFFFFFFFFFFFFFFFFFFFFFFFFFFFFFF;"
    "p=303:PU9@3,6|707:RE9@0,0i9|707:BL9@3,0|707:YE9@6,0$RE9|707:CY9@0,3#PI9|707:OR9@6,3m9|303:PI9@0,5|"
    "303:LG9@7,5*|303:DG9@0,7|303:RB9@7,7=V;"
    "b=RE@0,11|RE@1,11|RE@2,11|RE@3,11|RE@4,11|RE@5,11|RE@6,11|RE@7,11|RE@8,11|BL@0,12|BL@1,12|BL@2,12|"
    "BL@3,12|BL@4,12|BL@5,12|BL@6,12|BL@7,12|BL@8,12|YE@0,13|YE@1,13|YE@2,13|YE@3,13|YE@4,13|YE@5,13|"
    "YE@6,13|YE@7,13|YE@8,13|CY@0,14|CY@1,14|CY@2,14|CY@3,14|CY@4,14|CY@5,14|CY@6,14|CY@7,14|CY@8,14|"
    "PU@0,10|PU@2,10|PU@6,10|PU@8,10";

// Frames advance the game by this fixed step, however long they really take.
constexpr double FrameSeconds = 1.0 / 60;
// The budget of a frame during play, without drawing.
constexpr double MaxMilliseconds = 4;

static std::filesystem::path Folder() {
    // The process ID keeps benchmarks that run at the same time apart, and stays the same for all
    // calls in one run.
    return std::filesystem::temp_directory_path() / fmt::format("brindlemoor-benchmark-{}", getpid());
}

// Measures elapsed time, so waiting and other processes are included, unlike in OwnMillisecondsOf.
static double MicrosecondsOf(const std::function<void()>& work) {
    const auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count();
}

static void Measure(const char* what, const std::function<void(int)>& beforeFrame) {
    // The first 240 frames, four seconds of the game, aren't measured.
    constexpr int WarmUp = 240, Frames = 3000;
    std::vector<double> costs;
    // Reserved in advance, so that the list itself requests no memory while requests are counted.
    costs.reserve(Frames);
    long before = 0;
    for (int i = 0; i < WarmUp + Frames; ++i) {
        if (i == WarmUp) before = allocations;
        beforeFrame(i);
        // The time covers only the frame, but the memory requests of beforeFrame are counted as
        // well.
        const double cost = MicrosecondsOf([] { FrameLoop::Get().Run(FrameSeconds); });
        if (i >= WarmUp) costs.push_back(cost);
    }
    // 1500 requests in the 3000 frames give 0.50.
    const double requests = double(allocations - before) / Frames;
    // Once sorted, the entry 1500 is the median, and 2970 is the cost that one frame in a hundred
    // reaches or exceeds.
    std::ranges::sort(costs);
    fmt::print(
        "{}: {:.0f} us a frame, {:.0f} us for the slowest in a hundred, of 16667; {:.2f} memory requests\n",
        what, costs[Frames / 2], costs[Frames * 99 / 100], requests);
}

// Measures the CPU time of this thread, which other processes don't affect.
static double OwnMillisecondsOf(const std::function<void()>& work) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        // 2 s and 500,000,000 ns give 2500 ms. Time in which the thread sleeps or waits for others
        // isn't part of it.
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double begin = now();
    work();
    return now() - begin;
}

// Starts the game and runs it up to the first level or the home screen.
static LevelSpawner* StartAgain(const std::string& link = {}) {
    // The folder, the link and the clock are set before the services are built, so that these find
    // them from the start.
    Device::Get().SetDataFolder(Folder());
    Device::Get().SetLaunchLink(link);
    Clock::Get().Hold({});
    Scenes::Get().BuildApplication("Benchmark", &ProjectLifetimeScope);
    Scenes::Get().Load(BootScene(GameScene()));
    // Has no limit: if no level ever appears, the benchmark hangs here.
    while (true) {
        FrameLoop::Get().Run(FrameSeconds);
        LevelSpawner* const board = Scenes::Get().Find<LevelSpawner>();
        if (board && board->GetLevelModel()) return board;
    }
}

// The first start after an install.
static LevelSpawner* Start(const std::string& link = {}) {
    std::filesystem::remove_all(Folder());
    return StartAgain(link);
}

static void Quit() {
    // The writes are finished last, because quitting can still cause some. The next start then
    // reads complete files.
    Scenes::Get().Quit();
    ResetProcessWide();
    DataFile::FinishWrites();
}

static void End() {
    // Quit has finished the writes, so nothing creates files again after the folder is removed.
    Quit();
    std::filesystem::remove_all(Folder());
}

// Measures how long players of later levels wait at each start, drawing included.
static void MeasureWayToPlay() {
    Start();
    auto* game = Scenes::Get().Find<GameController>();
    while (game->DisplayLevelNumber() < 8) game->ForceNext();
    // Keeps the folder, unlike End: the measured start below continues from level 8.
    Quit();

    Window::Get().Open({.isOffscreen = true});
    // Frames then skip drawing, and each measurement contains exactly the one picture that it
    // draws itself.
    FrameLoop::Get().SetDrawing(false);
    const auto isHome = [] { return Scenes::Get().Services().Get<NavigationTree>().IsOpen("home"); };
    const double start = OwnMillisecondsOf([&] {
        // Returns once a level is loaded, which can be before the home screen is open.
        StartAgain();
        while (!isHome()) FrameLoop::Get().Run(FrameSeconds);
        Painter::Get().DrawFrame();
    });
    // Two seconds of frames, so that work left over from the start isn't counted as part of the
    // way to the level.
    for (int i = 0; i < 120; ++i) FrameLoop::Get().Run(FrameSeconds);
    const double play = OwnMillisecondsOf([&] {
        Scenes::Get().Find<NextLevelButton>()->OnClicked()();
        while (isHome()) FrameLoop::Get().Run(FrameSeconds);
        Painter::Get().DrawFrame();
    });
    fmt::print("From the start to the home screen: {:.0f} ms; from Play to the level: {:.0f} ms\n", start,
               play);
    End();
}

// Excludes memory that the allocator keeps in reserve.
static long MegabytesInUse() {
    // Hands free memory back to the system first; otherwise it would still count as resident.
    malloc_trim(0);
    std::ifstream pages("/proc/self/statm");
    long all = 0, resident = 0;
    // The file begins with the total and the resident size in pages. Of 4096 bytes each, 25000
    // pages are 102 MB.
    pages >> all >> resident;
    return resident * 4096 / 1'000'000;
}

// Excludes the software renderer, which does the work of the GPU on this thread.
static double driverMilliseconds = 0;
template <auto& Function>
static void LeaveOut() {
    // Keeps the original function, one for each instantiation. The replacement has no captures, so
    // it can be stored in the plain function pointer.
    static const auto driver = Function;
    Function = [](auto... given) { driverMilliseconds += OwnMillisecondsOf([&] { driver(given...); }); };
}

// Plays a typical session in real time, because art is prepared in the background.
class Session {
public:
    // Keeps references to services of the running game, so a session must begin after the start
    // and must not be used after End.
    Session() : _services(Scenes::Get().Services()), _tree(_services.Get<NavigationTree>()) {}

    void Play(double seconds) {
        for (int i = 0; i < seconds / FrameSeconds; ++i) Frame();
    }
    void PlayUntil(const char* view) {
        // Gives up after 20 seconds without an error. A Tap on a text that is then missing throws.
        for (int i = 0; i < 20 / FrameSeconds && !_tree.IsOpen(view); ++i) Frame();
    }
    void Tap(glm::vec2 place) {
        Input::Get().Press(0, place);
        // Holds the finger for a few frames, so that the press and the release don't fall into the
        // same one.
        Play(0.05);
        Input::Get().Release(0, place);
        Play(0.05);
    }
    void Tap(std::string_view term) {
        const auto texts = Scenes::Get().FindAll<LocalText>();
        // Searches from the end, so of several texts with this term the last one found is tapped.
        const auto shown = std::ranges::find(texts.rbegin(), texts.rend(), term, &LocalText::Term);
        if (shown == texts.rend()) throw std::runtime_error(fmt::format("Nothing says {}", term));
        Tap((*shown)->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    }
    void Open(const char* popup) {
        _services.Get<Navigation>().OpenPopup(popup);
        Play(2);
        ClosePopups();
    }
    // Closes all popups, and those that open after them.
    void ClosePopups() {
        // Measures the time since a popup was last closed. Each one sets it back, so the loop ends
        // after 1.5 seconds without any.
        for (double rest = 0; rest < 1.5; rest += FrameSeconds) {
            for (const auto& view : _tree.Snapshot())
                if (view.kind == ViewKind::Popup) {
                    Play(0.5);
                    _tree.OnCloseAsked(view.node);
                    rest = 0;
                    // Closing changes the tree, so the next round takes a new snapshot.
                    break;
                }
            Frame();
        }
    }

    double Slowest() const { return _slowest; }

private:
    void Frame() {
        const auto begin = std::chrono::steady_clock::now();
        driverMilliseconds = 0;
        const double cost =
            OwnMillisecondsOf([] { FrameLoop::Get().Run(FrameSeconds); }) - driverMilliseconds;
        _slowest = std::max(_slowest, cost);
        // Names the open views, which tells where in the session the slow frame occurred.
        if (cost > MaxMilliseconds) {
            fmt::print("  {:5.1f} ms with these open:", cost);
            for (const auto& view : _tree.Snapshot()) fmt::print(" {}", view.id);
            fmt::print("\n");
        }
        // Fills the rest of the 1/60 s, in which other threads can prepare art. A frame that took
        // longer is followed by the next at once.
        std::this_thread::sleep_until(begin + std::chrono::duration<double>(FrameSeconds));
    }

    Resolver& _services;
    NavigationTree& _tree;
    double _slowest = 0;
};

static void MeasureSession() {
    Start();
    auto* game = Scenes::Get().Find<GameController>();
    while (game->DisplayLevelNumber() < 15) game->ForceNext();
    // The session contains only one win but waits for a chest after it, so the progress is set
    // beforehand and saved with the game.
    Scenes::Get().Services().Get<LevelChestProgressService>().SetCurrentChestLevels(9);
    Quit();

    Window::Get().Open({.isOffscreen = true});
    StartAgain();
    // Draw calls do nothing from here on. Nothing restores these functions, so what is measured
    // later in the same process would lack its drawing.
    epoxy_glDrawElements = [](auto...) {};
    epoxy_glCopyTexSubImage3D = [](auto...) {};
    for (int i = 0; i < 30; ++i) FrameLoop::Get().Run(FrameSeconds);  // until the splash is gone
    LeaveOut<epoxy_glTexStorage3D>();
    LeaveOut<epoxy_glTexSubImage3D>();
    LeaveOut<epoxy_glClear>();
    Session session;
    session.ClosePopups();
    session.Tap("home.play");
    session.Play(3);
    session.ClosePopups();
    session.Play(6);
    Scenes::Get().Find<GameController>()->RaiseLevelCompletedForDebug();
    session.Play(6);
    session.Tap("win.next");
    session.PlayUntil("chest_overlay");
    session.Play(1.8);
    session.Tap({540, 1000});
    session.Play(2.5);
    session.Tap("claim");
    session.PlayUntil("claim_chest");
    session.Play(4);
    session.Tap("claim");
    session.Play(4);
    session.ClosePopups();
    // Each popup stays open for two seconds and is then closed, along with those that follow it.
    for (const char* popup : {"calendar", "lucky_wheel", "daily_missions"}) session.Open(popup);
    session.Tap("home.play");
    session.Play(2);
    fmt::print("The slowest frame from home through a level to the next one: {:.1f} ms, drawing aside\n",
               session.Slowest());
    fmt::print("Memory in use after it: {} MB\n", MegabytesInUse());
    End();
}

// The best of several starts. Each includes the first frame of the level, for which its art is drawn.
static double MillisecondsToFirstPicture(const std::string& link) {
    double best = std::numeric_limits<double>::max();
    for (int i = 0; i < 3; ++i) {
        Window::Get().Open({.isOffscreen = true});
        FrameLoop::Get().SetDrawing(false);
        best = std::min(best, OwnMillisecondsOf([&] {
                            // Begins with an empty folder each time, so all three starts do the
                            // same work.
                            Start(link);
                            Painter::Get().DrawFrame();
                        }));
        End();
    }
    return best;
}

int main() {
    // Keeps messages of the log out of the printed results and their cost out of the frames.
    spdlog::set_level(spdlog::level::err);
    const double plain = MillisecondsToFirstPicture({});
    const double animals = MillisecondsToFirstPicture("game://play?visual=ai_animals");
    fmt::print("From the start to the first picture of a level: {:.0f} ms; with ai_animals {:.0f} ms\n",
               plain, animals);

    MeasureWayToPlay();

    LevelSpawner* board = nullptr;
    // This is elapsed time, in contrast to the CPU time of the figures above.
    const double start = MicrosecondsOf([&] { board = Start(); });
    fmt::print("From the start to the first level, undrawn: {:.0f} ms\n", start / 1000);

    // Otherwise the cards that explain the pieces lie above the board.
    for (int type = 0; type <= int(FeatureTutorialType::DailyReward); ++type)
        FeatureTutorialSaveService::MarkShown(FeatureTutorialType(type));
    Scenes::Get().Find<GameController>()->LoadLevel(LevelCodec::Decode(FullBoard));
    Measure("A full board at rest", [](int) {});

    // Converts a place on the board to pixels of the screen, as a finger needs it.
    const auto screenPosition = [&](glm::vec2 cell) {
        return Camera::Main()->WorldToScreen(board->GetBoardContext().GridToWorld(cell));
    };
    // Lies on the purple piece, which is placed at 3,6. The movement below takes the finger from 2
    // to 6 across and from 5 to 8 along the other axis.
    const glm::vec2 grip(4, 6.5f);
    // The finger must be down before the measurement begins, since the frames only move it.
    Input::Get().Press(0, screenPosition(grip));
    Measure("A piece in a hand that never rests", [&](int frame) {
        const float time = float(frame) * float(FrameSeconds);
        Input::Get().Move(
            0, screenPosition(grip + glm::vec2(2 * std::sin(time * 3), 1.5f * std::sin(time * 2))));
    });
    Input::Get().Release(0, {});

    Window::Get().Open({.isOffscreen = true});
    // The window is open now, so these frames come before the memory is read.
    for (int i = 0; i < 10; ++i) FrameLoop::Get().Run(FrameSeconds);
    fmt::print("Memory in use with a full board: {} MB\n", MegabytesInUse());
    End();

    // Must remain the last measurement, because it replaces drawing functions for the rest of the
    // process.
    MeasureSession();
}
