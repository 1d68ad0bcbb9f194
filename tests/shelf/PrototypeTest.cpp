/*
 * Covers three parts of the prototype on a tiny level: the rules for moving pieces cell by cell,
 * the free placement of a piece that is being held, and the dispenser that hands out balls. The
 * rules work on a GameState in whole cells, while free placement works on a LevelState in the
 * board's local units. The dispenser raises an event for each ball that it serves.
 */
#include "engine/ui/UIText.h"
#include "shelf/prototype/PiecePlacement.h"
#include "shelf/prototype/PlacementLogic.h"
#include "shelf/prototype/PrototypeViews.h"
#include "stage/Stage.h"

#include <gmock/gmock.h>

namespace Brindlemoor::Game {

using namespace PlacementLogic;
using testing::ElementsAre;

// Five by three cells: a red piece of two cells at the lower left, two red balls in its way, a blue piece
// above it and a wall in the upper right corner.
static Data::LevelData SmallLevel() {
    // A piece covers its position plus each cell of its footprint, so the red one takes (0, 0) and
    // (1, 0).
    const auto Red = ElementColor::Red, Blue = ElementColor::Blue;
    return {
        .width = 5,
        .height = 3,
        .pieces =
            {{.id = 1, .color = Red, .ballsRequired = 2, .position = {0, 0}, .footprint = {{0, 0}, {1, 0}}},
             {.id = 2, .color = Blue, .ballsRequired = 1, .position = {0, 2}, .footprint = {{0, 0}}}},
        .balls = {{Red, {2, 0}}, {Red, {3, 0}}, {Blue, {2, 2}}},
        .obstacles = {{{4, 2}}}};
}

TEST(Prototype, APieceTakesItsBallsCellByCellUntilTheLevelIsWon) {
    const Stage stage;
    GameState state;
    state.InitFromLevel(SmallLevel());
    int wins = 0;
    const auto listening = state.OnWon.Subscribe([&] { ++wins; });
    std::vector<Cell> steps;

    // The piece is two cells wide. At (1, 0) its right cell reaches the ball at (2, 0), at (2, 0)
    // the one at (3, 0). Then it is full and doesn't go on to (4, 0).
    MoveStepByStep(state, 0, {4, 0}, [&](int, Cell at) { steps.push_back(at); });
    EXPECT_THAT(steps, ElementsAre(Cell(1, 0), Cell(2, 0))) << "the second ball fills it, and it snaps there";
    EXPECT_EQ(CanPlaceReason(state, 1, {2, 0}), PlaceResult::OtherPiece) << "it still covers its cells";
    // A full piece leaves the board here, not at the end of its move. The win is counted after the
    // same call for the last piece.
    UpdateCollapse(state, 0);
    EXPECT_EQ(CanPlaceReason(state, 1, {2, 0}), PlaceResult::Ok);
    EXPECT_EQ(CanPlaceReason(state, 1, {4, 2}), PlaceResult::Wall);

    MoveStepByStep(state, 1, {3, 2});
    UpdateCollapse(state, 0);
    EXPECT_EQ(wins, 1);
    // One call of MoveStepByStep is one move, however many cells it passes.
    EXPECT_EQ(state.Moves(), 2);
}

TEST(Prototype, AHeldPieceIsStoppedByWhatItTouches) {
    Data::LevelData level = SmallLevel();
    const LevelState state(level);
    const PiecePlacement::BoardRect board{.cellSize = 100, .size = {500, 300}, .gridHeight = 3};
    const auto at = [&](int piece, glm::vec2 offset, Cell cell) {
        return PiecePlacement::FreeCanPlace(state, piece, PiecePlacement::GridToLocal(cell, board) + offset,
                                            board, 20);
    };
    using enum PiecePlacement::BlockReason;
    // The red piece may lie over the ball at (2, 0), which has its own colour.
    EXPECT_EQ(at(0, {1, -1}, {1, 0}), Ok);
    EXPECT_EQ(at(1, {10, -1}, {0, 1}), Piece) << "it reaches into the red one's cells";
    // A red ball lies in (2, 0) as well, but the piece is what gets reported.
    EXPECT_EQ(at(1, {-10, -1}, {2, 0}), Piece);
    // The right half of the red piece would cover the blue ball at (2, 2).
    EXPECT_EQ(at(0, {1, -1}, {1, 2}), Ball);
    EXPECT_EQ(at(1, {10, 1}, {3, 2}), Ok) << "walls leave it some room";
    // The last argument is 20: reaching 10 into the wall's cell was accepted, 30 is not.
    EXPECT_EQ(at(1, {30, 1}, {3, 2}), Wall);
    level.pieces[0].position = {0, 1};
    EXPECT_EQ(at(1, {10, 1}, {0, 0}), Piece) << "the level's pieces may move";
    EXPECT_THROW(PiecePlacement::LocalToGrid({0, 0}, {}), std::invalid_argument);
}

TEST(Prototype, ADispenserServesThePieceInFrontOfIt) {
    Stage stage;
    SceneObject& root = stage.PlayEmpty();
    UIText& label = root.AddChild("Count").Add<UIText>();
    SceneObject& slot = root.AddChild("Front");
    auto& dispenser =
        root.AddChild("Dispenser").Add<Views::DispenserView>({.frontSlot = slot, .remainingLabel = label});
    // Balls are told apart by pointer, not by colour, so the test keeps them to name single ones
    // later.
    std::vector<Data::DispenserBall> balls;
    for (const auto color : {ElementColor::Red, ElementColor::Red, ElementColor::Blue, ElementColor::Red})
        balls.push_back(std::make_shared<Data::DispenserBallData>(Data::DispenserBallData{color}));
    dispenser.Bind({.position = {2, 1}, .facing = DispenserDirection::Left, .cats = balls}, {});
    // Facing left from (2, 1), the dispenser serves the cell at (1, 1).
    EXPECT_EQ(dispenser.FrontCell(), Cell(1, 1));
    EXPECT_EQ(label.Text(), "4");

    int served = 0;
    const auto listening = dispenser.OnReadyToSpawnBall.Subscribe([&](auto&, auto&) { ++served; });
    dispenser.SetFrontOccupied(true, {ElementColor::Red});
    stage.Frame();
    EXPECT_EQ(served, 1) << "the first one comes at once";
    // The second red ball follows after a wait. The blue one then holds up the queue, although the
    // red one behind it would fit.
    stage.Run(1);
    EXPECT_EQ(served, 2) << "no piece takes the blue one";

    // All or nothing: balls[0] is gone, so balls[2] stays as well, and the count remains 2.
    EXPECT_FALSE(dispenser.TryRemoveMany({balls[2], balls[0]})) << "one was already removed";
    EXPECT_EQ(dispenser.Count(), 2);
    // Naming a ball twice is no obstacle; it is removed once.
    EXPECT_TRUE(dispenser.TryRemoveMany({balls[2], balls[2]}));
    EXPECT_EQ(dispenser.PeekAt(), balls[3]);
    EXPECT_FALSE(label.Object().IsActive()) << "a single ball isn't counted";
}

}  // namespace Brindlemoor::Game
