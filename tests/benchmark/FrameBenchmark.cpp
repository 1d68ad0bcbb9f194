// Prints what a frame of a board in play costs, drawing aside, and how much memory it asks for.

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/BodyMotion.h"
#include "engine/physics/Physics.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scene.h"

#include <fmt/core.h>
#include <glm/common.hpp>

#include <algorithm>
#include <chrono>
#include <cstdlib>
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

// A piece of four cells under a finger that never rests.
class DraggedPiece final : public Component {
public:
    void OnCreate() override {
        _motion.SetCells({{{0, 0}, Layer::Piece_00},
                          {{1, 0}, Layer::Piece_00},
                          {{0, 1}, Layer::Piece_00},
                          {{1, 1}, Layer::Piece_00}});
    }
    void OnPhysicsStep(float) override {
        const float time = float(Clock::Get().Time());
        const glm::vec2 finger(5 + 5 * std::sin(time * 3), 5 + 5 * std::cos(time * 2));
        Object().SetPosition(_motion.Move(Object().Position(), finger));
    }

private:
    BodyMotion _motion{Object(), 1, [](glm::vec2 at) { return glm::round(at); }};
};

static void AddCell(SceneObject& root, glm::vec2 place, int layers, Layer layer) {
    SceneObject& cell = root.AddChild("Cell");
    cell.SetPosition(place);
    cell.SetLayer(layer);
    cell.Add<BoxCollider>();
    for (int i = 0; i < layers; ++i) cell.AddChild("Layer").Add<SpriteRenderer>({.order = i});
}

static Scene Board() {
    return {"Board", [](SceneObject& root, ContainerBuilder&) {
                for (int i = 0; i < 60; ++i) AddCell(root, {i % 8 + 3, i / 8 + 3}, 8, Layer::PieceObstacle);
                for (int i = 0; i < 40; ++i) {
                    AddCell(root, {i % 10, -i / 10 - 1}, 4, Layer::Cat_00);
                    SceneObject& ball = root.Child(root.ChildCount() - 1);
                    Tween::To([&ball] { return ball.Scale(); },
                              [&ball](glm::vec2 scale) { ball.SetScale(scale); }, glm::vec2(1.1f), 0.4f)
                        .SetLoops(Tween::Endless, Tween::Loop::Swing)
                        .LinkTo(ball);
                }
                for (int i = 0; i < 10; ++i)
                    root.AddChild("Sparks").Add<ParticleSystem>({.looping = true, .rate = 50});
                root.AddChild("Dragged").Add<DraggedPiece>();
            }};
}

int main() {
    Clock::Get().Hold({});
    Scenes::Get().Load(Board());
    for (int i = 0; i < 120; ++i) FrameLoop::Get().Run(1.0 / 60);

    constexpr int Frames = 6000;
    std::vector<double> costs;
    costs.reserve(Frames);
    const long before = allocations;
    for (int i = 0; i < Frames; ++i) {
        const auto begin = std::chrono::steady_clock::now();
        FrameLoop::Get().Run(1.0 / 60);
        costs.push_back(
            std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count());
    }
    const long during = allocations - before;
    std::sort(costs.begin(), costs.end());
    fmt::print(
        "A frame of a board in play: {:.0f} us in the middle, {:.0f} us for the slowest in a hundred, of "
        "16667\n",
        costs[Frames / 2], costs[Frames * 99 / 100]);
    fmt::print("Memory requests: {:.2f} a frame\n", double(during) / Frames);
    Scenes::Get().Quit();
}
