/*
 * Builds small mazes from rows of text, drags a piece through each along a path of points and
 * checks where it ends, how deep it sank into walls and how often it jumped aside. The constructor
 * turns the characters into solids and piece cells, Follow turns the path into frames, and Step
 * makes one move and updates the two records. These records only grow, so one Maze serves one
 * drag. The drags come from a table, and a single test runs them all.
 */
#include "engine/physics/BodyMotion.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

constexpr Layer Piece{1}, Wall{2};

// A maze of unit cells, and a piece that follows a finger through it.
//   # wall   | thin wall   o ball   P piece
class Maze {
public:
    Maze(SceneObject& root, const std::vector<std::string>& rows)
        : _piece(root.AddChild("Piece")), _motion(_piece, 1) {
        std::vector<BodyMotion::Cell> cells;
        // The first P in reading order becomes the origin of the piece. With the rows "..####",
        // "PP....", "PP....", it lies at (0, -1), and the offsets are (0, 0), (1, 0), (0, -1) and
        // (1, -1). Every maze needs a P, because first is dereferenced after the loop.
        std::optional<glm::vec2> first;
        for (std::size_t row = 0; row < rows.size(); ++row)
            for (std::size_t column = 0; column < rows[row].size(); ++column) {
                // Rows run downwards, while y grows upwards.
                const glm::vec2 place(float(column), -float(row));
                const char what = rows[row][column];
                if (what == '#') AddSolid<BoxCollider>(root, place, {});
                if (what == '|') AddSolid<BoxCollider>(root, place, {.size = {0.1f, 1}});
                if (what == 'o') AddSolid<CircleCollider>(root, place, {.radius = 0.4f});
                if (what != 'P') continue;
                if (!first) first = place;
                cells.push_back({place - *first, Piece});
                SceneObject& cell = _piece.AddChild("Cell");
                cell.SetLayer(Piece);
                cell.SetPosition(place - *first);
                cell.Add<BoxCollider>();
            }
        // Copied before the vector is given away below, since Step still needs the offsets.
        _cells = cells;
        _motion.SetCells(std::move(cells), *first);
        _start = *first;
        _piece.SetPosition(_start);
    }

    // The path of the finger is relative to the start of the piece.
    void Follow(const std::vector<glm::vec2>& way, float cellsPerSecond, float tremble = 0) {
        glm::vec2 finger(0);
        for (const glm::vec2 next : way) {
            const glm::vec2 from = finger;
            // At 60 frames per second, 10 cells at 600 cells per second take 10 / 600 * 60 = 1
            // frame, so the aim covers the whole way at once. The minimum of one frame serves a
            // repeated point, which holds the finger still, and keeps the division by frames
            // valid.
            const int frames = std::max(1, int(std::ceil(glm::distance(from, next) / cellsPerSecond * 60)));
            for (int i = 1; i <= frames; ++i) {
                finger = glm::mix(from, next, float(i) / float(frames));
                // The sign changes each frame, and x and y shake in opposite directions.
                const float shaken = ++_frame % 2 ? tremble : -tremble;
                // Repeats steps until the piece has stopped.
                while (Step(_start + finger + glm::vec2(shaken, -shaken)) > 0.01f) {
                }
            }
        }
    }

    // Returns how far the piece moved.
    float Step(glm::vec2 aim) {
        const glm::vec2 before = _piece.Position();
        const glm::vec2 after = _motion.Move(before, aim);
        _piece.SetPosition(after);
        if (const float aside = AsideOf(before, after, aim); aside > 0.05f) ++_leaps;
        for (const auto& cell : _cells)
            Physics::Get().VisitInBox({after + cell.offset, glm::vec2(0.5f)}, [&](Collider& other) {
                // The colliders of the piece itself lie in this box too and must not count.
                if (other.Object().GetLayer() != Wall) return;
                const Box& box = other.Bounds();
                // Two unit boxes side by side have 0.5 + 0.5 - 1 = 0 on one axis. The smaller axis
                // is the depth, since boxes overlap only where both axes do.
                const glm::vec2 overlap = box.half + 0.5f - glm::abs(box.centre - after - cell.offset);
                _deepest = std::max(_deepest, std::min(overlap.x, overlap.y));
            });
        return glm::distance(before, after);
    }

    glm::vec2 Place() const { return glm::vec2(_piece.Position()) - _start; }
    float Deepest() const { return _deepest; }
    int Leaps() const { return _leaps; }

private:
    template <class Shape>
    void AddSolid(SceneObject& root, glm::vec2 place, typename Shape::Settings settings) {
        SceneObject& solid = root.AddChild("Solid");
        solid.SetLayer(Wall);
        solid.SetPosition(place);
        solid.Add<Shape>(settings);
    }
    // How far the piece moved away from the place that the finger wants.
    static float AsideOf(glm::vec2 before, glm::vec2 after, glm::vec2 aim) {
        // Positive where an axis ends further from the aim than it began. From (0, 0) to (0.1,
        // 0.3) with the aim at (1, 0), x gives 0.9 - 1 = -0.1 and y gives 0.3, so Step counts a
        // leap.
        const glm::vec2 lost = glm::abs(after - aim) - glm::abs(before - aim);
        return std::max(lost.x, lost.y);
    }

    SceneObject& _piece;
    BodyMotion _motion;
    std::vector<BodyMotion::Cell> _cells;
    glm::vec2 _start;
    int _frame = 0, _leaps = 0;
    float _deepest = 0;
};

struct DragCase {
    const char* name;
    std::vector<std::string> maze;
    std::vector<glm::vec2> way;
    glm::vec2 end;
    float cellsPerSecond = 12;
    float tremble = 0;
    int maxLeaps = 1000;
};

static const std::vector<std::string> Corridor = {"########", "P.......", "########"};
static const std::vector<std::string> Corner = {"######", "P....#", "####.#", "####.#", "####.#"};
static const DragCase Drags[] = {
    {"a corridor, the finger beside it", Corridor, {{0, 0.2f}, {7, 0.2f}}, {7, 0}},
    {"a corridor, slowly", Corridor, {{0, -0.2f}, {7, -0.2f}}, {7, 0}, 1},
    {"a corner in one sweep", Corner, {{4, 0}, {4, -3}}, {4, -3}},
    {"a corner, far outside of it", Corner, {{5.5f, 0}, {5.5f, -3}}, {4, -3}},
    {"a corner, cut short", Corner, {{3.8f, -0.2f}, {4, -3}}, {4, -3}},
    {"a corner, turned almost half a cell too early", Corner, {{3.55f, 0}, {3.55f, -3}}, {4, -3}},
    {"past a niche, the finger half in the wall",
     {"###.####", "P.......", "########"},
     {{2, 0}, {3, 0.6f}, {7, 0.6f}},
     {7, 0}},
    {"a zigzag",
     {"#######", "P.#####", "#..####", "##..###", "###..##", "####..#"},
     {{1, 0}, {1, -1}, {2, -1}, {2, -2}, {3, -2}, {3, -3}, {4, -3}, {4, -4}, {5, -4}},
     {5, -4}},
    {"into a dead end and out",
     {"#######", "P...###", "#.#####", "#.#####"},
     {{3, 0}, {6, 0.3f}, {1, 0}, {1, -2}},
     {1, -2}},
    {"along a wall, the finger deep in it",
     {"P#", ".#", ".#", ".#", ".#", ".#", ".#", ".#"},
     {{3, 0}, {3, -7}},
     {0, -7},
     20},
    {"over a stub and down again", {"...", "P#.", ".#."}, {{0, 1}, {2, 1}, {2, -1}}, {2, -1}},
    {"a lane between balls", {"oooooooo", "P.......", "oooooooo"}, {{0, 0.25f}, {7, 0.25f}}, {7, 0}},
    {"a large piece into its corridor",
     {"..####", "PP....", "PP....", "..####"},
     {{0, 0.25f}, {4, 0.25f}},
     {4, 0}},
    {"a flick against a thin wall", {"P..|.......", "P..|......."}, {{10, 0}, {10, 0}}, {2.45f, 0}, 600},
    {"ten seconds of pushing",
     {"########", "P......#", "########"},
     {{9, 0}, {9, 3}, {8, -2}, {5, 1}, {9, 1}, {9, 0}},
     {6, 0},
     2.5f},
    {"a trembling finger at a corner",
     {"######", "P....#", "####.#", "####.#"},
     {{3.75f, 0}, {3.75f, -0.3f}, {3.7f, -0.3f}},
     {4, -0.3f},
     0.05f,
     0.04f,
     2},
};

TEST(BodyMotion, FollowsEveryDrag) {
    for (const DragCase& drag : Drags) {
        SCOPED_TRACE(drag.name);
        Stage stage;
        Maze maze(stage.PlayEmpty(), drag.maze);
        maze.Follow(drag.way, drag.cellsPerSecond, drag.tremble);
        EXPECT_LT(glm::distance(maze.Place(), drag.end), 0.45f) << maze.Place().x << ", " << maze.Place().y;
        EXPECT_LT(maze.Deepest(), 0.0015f);
        EXPECT_LE(maze.Leaps(), drag.maxLeaps);
    }
}
