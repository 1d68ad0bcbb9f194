// Prints how long the game takes to its first level, and what a frame of a full board costs, drawing aside.

#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/ArtAtlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"

#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <functional>
#include <new>
#include <vector>

static long allocations = 0;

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

constexpr double FrameSeconds = 1.0 / 60;

static double MicrosecondsOf(const std::function<void()>& work) {
    const auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count();
}

static void Measure(const char* what, const std::function<void(int)>& beforeFrame) {
    constexpr int WarmUp = 240, Frames = 3000;
    std::vector<double> costs;
    costs.reserve(Frames);
    long before = 0;
    for (int i = 0; i < WarmUp + Frames; ++i) {
        if (i == WarmUp) before = allocations;
        beforeFrame(i);
        const double cost = MicrosecondsOf([] { FrameLoop::Get().Run(FrameSeconds); });
        if (i >= WarmUp) costs.push_back(cost);
    }
    const double requests = double(allocations - before) / Frames;
    std::ranges::sort(costs);
    fmt::print(
        "{}: {:.0f} us a frame, {:.0f} us for the slowest in a hundred, of 16667; {:.2f} memory requests\n",
        what, costs[Frames / 2], costs[Frames * 99 / 100], requests);
}

// A list of sixty rows with pictures, texts and buttons, none of which has been seen before.
static Template LongList() {
    return {"LongList", [](SceneObject& root) {
                root.Add<UIRect>(UIRect::Settings::Filling());
                root.Add<Image>({.sprite = "hud/button_body", .fill = SpriteFill::Sliced});
                SceneObject& window = root.AddChild("Window");
                window.Add<UIScroll>(UIRect::Settings::Filling(60));
                SceneObject& list = window.AddChild("List");
                list.Add<UIList>({.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .gap = 16});
                const auto add = [](SceneObject& to, glm::vec2 at, glm::vec2 size) -> SceneObject& {
                    SceneObject& object = to.AddChild("Part");
                    object.Add<UIRect>({.position = at, .size = size});
                    return object;
                };
                constexpr const char* Icons[] = {"ui/icon_gear",  "ui/icon_globe", "ui/icon_home",
                                                 "ui/icon_info",  "ui/icon_music", "ui/icon_next",
                                                 "ui/icon_sound", "ui/clock",      "ui/star_empty"};
                for (int i = 0; i < 60; ++i) {
                    SceneObject& row = list.AddChild("Row");
                    row.Add<UIRect>({.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{0, 150}});
                    row.Add<Image>({.sprite = "hud/button_body", .fill = SpriteFill::Sliced});
                    add(row, {-380, 0}, {100, 100}).Add<Image>({.sprite = Icons[i % 9]});
                    add(row, {-60, 30}, {460, 60}).Add<UIText>({.text = fmt::format("Öffne Kiste {}", i)});
                    add(row, {-60, -35}, {460, 40}).Add<UIText>({.text = "§ ¥ £ & # @ % + =", .size = 32});
                    SceneObject& claim = add(row, {340, 0}, {220, 100});
                    claim.Add<Image>({.sprite = "hud/button_body", .fill = SpriteFill::Sliced});
                    claim.Add<Button>();
                    add(claim, {0, 0}, {200, 60}).Add<UIText>({.text = "Claim!"});
                }
            }};
}

// The processor time of this thread: the machine has other work, too.
static double OwnMillisecondsOf(const std::function<void()>& work) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double begin = now();
    work();
    return now() - begin;
}

// What opening a view costs in its slowest frame: all that comes before the graphics chip's own work.
static void MeasureOpening(const char* what, const Template& view, SceneObject& root) {
    for (int i = 0; i < 10; ++i) FrameLoop::Get().Run(FrameSeconds);
    const double lookingAhead = OwnMillisecondsOf([&] { Canvas::Prepare(view, root, nullptr); });
    for (int i = 0; i < 60 || ArtAtlas::Get().IsPreparing(); ++i) FrameLoop::Get().Run(FrameSeconds);

    FrameLoop::Get().SetDrawing(false);
    SceneObject* opened = nullptr;
    double slowest = 0;
    DrawList screen;
    for (int i = 0; i < 10; ++i)
        slowest = std::max(slowest, OwnMillisecondsOf([&] {
                               if (!opened) opened = &Instantiate(view, root);
                               FrameLoop::Get().Run(FrameSeconds);
                               screen.Begin(1);
                               Painter::Get().OnDrawScreen(screen);
                           }));
    fmt::print("{}: {:.1f} ms for the slowest frame when it opens, after {:.1f} ms to look ahead\n", what,
               slowest, lookingAhead);
    opened->Destroy();
}

int main() {
    const auto folder = std::filesystem::temp_directory_path() / "brindlemoor-benchmark";
    std::filesystem::remove_all(folder);
    Device::Get().SetDataFolder(folder);
    Clock::Get().Hold({});

    LevelSpawner* board = nullptr;
    const double start = MicrosecondsOf([&] {
        Scenes::Get().BuildApplication("Benchmark", &ProjectLifetimeScope);
        Scenes::Get().Load(BootScene(GameScene()));
        while (!board || !board->GetLevelModel()) {
            FrameLoop::Get().Run(FrameSeconds);
            board = Scenes::Get().Find<LevelSpawner>();
        }
    });
    fmt::print("From the start to the first level: {:.0f} ms\n", start / 1000);

    Scenes::Get().Find<GameController>()->LoadLevel(LevelCodec::Decode(FullBoard));
    Measure("A full board at rest", [](int) {});

    const auto screenPosition = [&](glm::vec2 cell) {
        return Camera::Main()->WorldToScreen(board->GetBoardContext().GridToWorld(cell));
    };
    const glm::vec2 grip(4, 6.5f);
    Input::Get().Press(0, screenPosition(grip));
    Measure("A piece in a hand that never rests", [&](int frame) {
        const float time = float(frame) * float(FrameSeconds);
        Input::Get().Move(
            0, screenPosition(grip + glm::vec2(2 * std::sin(time * 3), 1.5f * std::sin(time * 2))));
    });
    Input::Get().Release(0, {});

    Window::Get().Open({.isOffscreen = true});
    SceneObject& canvas = board->Object().AddChild("Canvas");
    canvas.Add<Canvas>({.order = 50});
    MeasureOpening("A list of sixty rows", LongList(), canvas);
    Scenes::Get().Quit();
    std::filesystem::remove_all(folder);
}
