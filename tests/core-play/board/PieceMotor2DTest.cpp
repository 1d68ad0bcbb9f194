/*
 * Drives a PieceMotor2D directly, without a level or touches, and checks where it puts its piece.
 * The tests start with a piece at 5,5, begin a drag, shift the piece by its world position or by
 * finger moves and steps, and compare its place or the cell that EndDrag returns. In the table
 * tests one motor serves all cases, so Make initializes it anew before each drag.
 */
#include "core-play/board/PieceMotor2D.h"

#include "core-play/model/PieceModel.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

const std::vector<Cell> Single = {{0, 0}};
const std::vector<Cell> Corner = {{0, 0}, {0, 1}, {1, 0}};

// A piece on an empty board of 12 by 12 cells.
struct MotorTest : testing::Test {
    std::shared_ptr<PieceModel> Make(const std::vector<Cell>& footprint, MovementConstraint axis = {}) {
        PieceConfig config;
        config.footprint = footprint;
        config.position = {5, 5};
        config.orientationConstraint = axis;
        const auto piece = std::make_shared<PieceModel>(config);
        motor.Initialize(piece, {12, 12});
        return piece;
    }
    glm::vec2 Place() const { return glm::vec2(motor.Object().WorldPosition()); }

    Stage stage;
    // Members are initialized in the order of their declaration, so stage has to stay above motor,
    // whose initializer already uses it.
    PieceMotor2D& motor = stage.PlayEmpty().AddChild("Piece").Add<PieceMotor2D>();
};

}  // namespace

// All positions are those of the anchor, in cells.
TEST_F(MotorTest, ReleasedPieceTakesTheNearestFreePlace) {
    struct Case {
        const char* name;
        std::vector<Cell> footprint;
        glm::vec2 released;
        std::vector<Cell> blocked;
        Cell anchor;
    };
    // Leaves out only i = 143, which is cell 11,11, the farthest one from the release at 1,1.
    const std::vector<Cell> wholeBoardButOne = [] {
        std::vector<Cell> cells;
        for (int i = 0; i < 144; ++i)
            if (i != 11 * 12 + 11) cells.emplace_back(i % 12, i / 12);
        return cells;
    }();
    const Case cases[] = {
        {"where it is", Single, {3.4f, 2.6f}, {}, {3, 3}},
        {"halfway: the even cell", Single, {2.5f, 3.5f}, {}, {2, 4}},
        {"of equal places the left one", Single, {3, 3}, {{3, 3}, {3, 2}, {3, 4}}, {2, 3}},
        {"of equal places the lower one first", Single, {3, 3}, {{3, 3}}, {3, 2}},
        {"every cell counts", Corner, {3, 3}, {{4, 3}}, {3, 2}},
        {"not over the edge", Corner, {11.2f, 11.4f}, {}, {10, 10}},
        {"far away when nothing is near", Single, {1, 1}, wholeBoardButOne, {11, 11}},
        {"without cells, on the board, too", {}, {14, -3}, {}, {11, 0}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Make(each.footprint);
        // Asks for every cell of the footprint, not just for the anchor. Corner released at 3,3
        // would cover the blocked 4,3, so it goes to 3,2, where it covers 3,2, 3,3 and 4,2. An
        // empty footprint passes everywhere.
        motor.SetCellValidator([&](Cell anchor) {
            return std::ranges::none_of(each.footprint, [&](Cell local) {
                return std::ranges::find(each.blocked, anchor + local) != each.blocked.end();
            });
        });
        motor.BeginDrag({0, 0});
        // Moves the object without the motor, because here only the place at the release counts.
        // From 5,5, a release at 3.4,2.6 is a shift by -1.6,-2.4.
        motor.Object().SetWorldPosition(Place() + each.released - glm::vec2(5, 5));
        EXPECT_EQ(motor.EndDrag(), each.anchor);
    }
}

TEST_F(MotorTest, PieceMovesWithTheFingerByItsGainAndKeepsToItsAxis) {
    struct Case {
        MovementConstraint axis;
        float gain;
        glm::vec2 moved;
    };
    for (const Case& each :
         {Case{MovementConstraint::Free, 1, {0.5f, -0.7f}},
          Case{MovementConstraint::Free, 0.5f, {0.25f, -0.35f}}, Case{MovementConstraint::Free, -2, {0, 0}},
          Case{MovementConstraint::Horizontal, 1, {0.5f, 0}},
          Case{MovementConstraint::Vertical, 1, {0, -0.7f}}}) {
        Make(Single, each.axis);
        const glm::vec2 before = Place();
        // The finger starts outside the board, since only its way counts: 0.5,-0.7 times the gain.
        // A negative gain doesn't reverse the piece but holds it still.
        motor.BeginDrag({20, 20}, each.gain);
        motor.ContinueDrag({20.5f, 19.3f}, 0.02f);
        // Lets the motor finish its way before the place is checked.
        while (motor.Step()) {
        }
        EXPECT_NEAR(Place().x - before.x, each.moved.x, 1e-4f);
        EXPECT_NEAR(Place().y - before.y, each.moved.y, 1e-4f);
        motor.EndDrag();
    }
}

TEST_F(MotorTest, CellsStayWhereTheyAreWhenAPartLeavesUnderTheFinger) {
    PieceConfig red, blue;
    red.footprint = {{0, 0}, {1, 0}};
    blue.footprint = {{0, 0}};
    red.position = {5, 5};
    blue.position = {5, 6};
    const std::vector members = {red, blue};
    const auto piece = std::make_shared<PieceModel>(members, PieceModel::Kind::Connected);
    motor.Initialize(piece, {12, 12});
    motor.BeginDrag({0, 0});
    motor.ContinueDrag({0.3f, 0.2f}, 0.02f);
    motor.Step();

    piece->RemoveSegment(0);
    motor.UpdateFootprint();

    // The middle of the blue cell, moved by the drag so far.
    EXPECT_NEAR(Place().x, 5.8f, 1e-4f);
    EXPECT_NEAR(Place().y, 5.7f, 1e-4f);
    // An offset of 0.3,0.2 is less than half a cell, so the anchor is 5,5 again, as before the
    // part left.
    EXPECT_EQ(motor.EndDrag(), Cell(5, 5));
}
