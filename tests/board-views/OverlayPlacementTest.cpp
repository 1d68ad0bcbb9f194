/*
 * Checks where a piece's arrow, lock, chains and number go for a given footprint. A single table
 * drives the test: a row holds a footprint and the expected results, which three pure lookups must
 * reproduce. Points are in cell units, with y growing upwards and the middle of cell {0, 0} at
 * {0.5, -0.5}.
 */
#include "board-views/pieces/OverlayPlacement.h"

#include <gtest/gtest.h>

#include <ostream>
#include <vector>

using OverlayPlacement::Line;
using OverlayPlacement::Lock;

namespace OverlayPlacement {
// GoogleTest finds PrintTo by the namespace of its argument, so both overloads must stay in
// OverlayPlacement to give readable failures.
void PrintTo(const Line& line, std::ostream* out) {
    *out << line.length << " around " << line.middle.x << ", " << line.middle.y;
}
void PrintTo(const Lock& lock, std::ostream* out) {
    *out << "lock at " << lock.middle.x << ", " << lock.middle.y << ", chains ";
    PrintTo(lock.horizontalChain, out);
    *out << " and ";
    PrintTo(lock.verticalChain, out);
}
}  // namespace OverlayPlacement

TEST(OverlayPlacementTest, PutsArrowLockChainsAndCountWhereTheShapeHasRoom) {
    struct Case {
        const char* shape;
        std::vector<Cell> footprint;
        Line across, upright;  // arrows
        Lock lock;
        Cell text;
    };
    // Take the upside-down T. Its bar covers x from 0 to 3, hence {1.5, -0.5} with length 3; its
    // column has middles at y -0.5, 0.5 and 1.5, hence {1.5, 0.5}. The lock sits where the two
    // cross. In these rows the text takes the rightmost column and its lowest cell, so the square
    // gives {1, 0}. A gap counts towards the length.
    const Case cases[] = {
        {"one cell",
         {{0, 0}},
         {{0.5, -0.5}, 1},
         {{0.5, -0.5}, 1},
         {{0.5, -0.5}, {{0.5, -0.5}, 1}, {{0.5, -0.5}, 1}},
         {0, 0}},
        {"bar of four",
         {{0, 0}, {1, 0}, {2, 0}, {3, 0}},
         {{2, -0.5}, 4},
         {{2, -0.5}, 1},
         {{2, -0.5}, {{2, -0.5}, 4}, {{2, -0.5}, 1}},
         {3, 0}},
        {"square",
         {{0, 0}, {1, 0}, {0, 1}, {1, 1}},
         {{1, 0}, 2},
         {{1, 0}, 2},
         {{1, 0}, {{1, 0}, 2}, {{1, 0}, 2}},
         {1, 0}},
        {"corner",
         {{0, 0}, {1, 0}, {0, 1}},
         {{1, -0.5}, 2},
         {{0.5, 0}, 2},
         {{0.5, -0.5}, {{1, -0.5}, 2}, {{0.5, 0}, 2}},
         {1, 0}},
        {"T upside down: its stem stands on the middle of the bar",
         {{0, 0}, {1, 0}, {2, 0}, {1, 1}, {1, 2}},
         {{1.5, -0.5}, 3},
         {{1.5, 0.5}, 3},
         {{1.5, -0.5}, {{1.5, -0.5}, 3}, {{1.5, 0.5}, 3}},
         {2, 0}},
        {"S: of two equal bends the first",
         {{0, 0}, {1, 0}, {1, 1}, {2, 1}},
         {{1, -0.5}, 2},
         {{1.5, 0}, 2},
         {{1.5, -0.5}, {{1, -0.5}, 2}, {{1.5, 0}, 2}},
         {2, 1}},
        {"row with a gap",
         {{0, 0}, {2, 0}},
         {{1.5, -0.5}, 3},
         {{0.5, -0.5}, 1},
         {{1.5, -0.5}, {{1.5, -0.5}, 3}, {{1.5, -0.5}, 1}},
         {2, 0}},
    };
    for (const Case& piece : cases) {
        SCOPED_TRACE(piece.shape);
        // A piece that moves freely gets no arrow, whatever its shape.
        EXPECT_EQ(OverlayPlacement::GetArrowPlacement(piece.footprint, MovementConstraint::Free),
                  std::nullopt);
        EXPECT_EQ(OverlayPlacement::GetArrowPlacement(piece.footprint, MovementConstraint::Horizontal),
                  piece.across);
        EXPECT_EQ(OverlayPlacement::GetArrowPlacement(piece.footprint, MovementConstraint::Vertical),
                  piece.upright);
        EXPECT_EQ(OverlayPlacement::GetLockPlacement(piece.footprint), piece.lock);
        EXPECT_EQ(OverlayPlacement::GetTextCell(piece.footprint), piece.text);
    }
}
