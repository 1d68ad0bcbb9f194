/*
 * Merges the pieces of a group into segments of one piece and checks what that piece keeps and
 * what starts afresh.
 */
#include "shelf/levels/PieceSegments.h"

#include <gmock/gmock.h>

TEST(PieceSegments, CanBeReplacedByThoseOfAGroup) {
    const std::vector<PieceConfig> members = {
        {.color = ElementColor::Red, .ballsRequired = 1, .footprint = {{0, 0}}, .position = {2, 2}},
        {.color = ElementColor::Blue, .ballsRequired = 2, .footprint = {{0, 0}, {1, 0}}, .position = {2, 3}}};
    auto [segments, footprint] = PieceSegments::CreateSegmentInitsFromGroup(members);
    // Cells count from the group's corner at (2, 2): the blue piece at (2, 3) covers (0, 1) and
    // (1, 1).
    EXPECT_THAT(footprint, testing::ElementsAre(Cell(0, 0), Cell(0, 1), Cell(1, 1)));

    PieceConfig frozen = members[0];
    frozen.iceCount = 1;
    PieceModel piece(frozen);
    piece.HitIce();
    piece.AddConsumedAtSegment(0);
    segments[0].innerLayerRequiredBalls = 5;  // of a layer that it doesn't have
    piece.ConfigureSegments(segments);
    // One red and two blue balls. The ball consumed before is forgotten, and the 5 of the inner
    // layer don't count.
    EXPECT_EQ(piece.RemainingBalls(), 3);
    EXPECT_THAT(piece.Footprint(), testing::ElementsAre(Cell(0, 0)))
        << "the cells that it takes on the board";
    // The hit had used up the ice; the new segments bring it back.
    EXPECT_TRUE(piece.IsIced());
    EXPECT_EQ(PieceSegments::TryGetSegmentAtLocal(piece, {1, 1})->color, ElementColor::Blue);
    EXPECT_EQ(PieceSegments::LocalToSegmentIndex(piece).at({0, 1}), 1);
    EXPECT_FALSE(PieceSegments::GetSegmentLocals(piece, 2));
}
