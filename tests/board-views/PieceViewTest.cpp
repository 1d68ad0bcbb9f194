/*
 * Tests first how a piece model is turned into a look, then how piece views behave on a running
 * board. The view tests change the model directly or drag with a simulated finger, let time pass
 * on the stage, and then compare colliders, positions and the state of the level. Model and view
 * don't end together: a full model gives up its cells at once, while its view lives on until its
 * balls have landed and it has closed.
 */
#include "board-views/pieces/PieceView.h"

#include "board-views/pieces/PieceLook.h"
#include "core-play/BoardRun.h"
#include "core-play/board/LayerConfig.h"
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>
#include <glm/geometric.hpp>

using enum ElementColor;
using Cover = PieceLook::Cover;

// Follows one piece with all its covers from the outside in, then looks at a stone and a crate.
// The expected number belongs to whatever is outermost at that moment.
TEST(PieceLookTest, ShowsTheOutermostCoverAndWhatIsMissingNow) {
    const auto expect = [](const PieceModel& piece, Cover cover, std::optional<int> number, bool hasStars) {
        const PieceLook look = GetPieceLook(piece, 0);
        EXPECT_EQ(look.cover, cover);
        // A look without a count becomes an empty optional, so a missing number can be compared
        // like any other.
        EXPECT_EQ(look.count ? std::optional(look.count->number) : std::nullopt, number);
        EXPECT_EQ(look.hasStars, hasStars);
    };
    PieceModel piece(PieceConfig{.color = Red,
                                 .ballsRequired = 3,
                                 .innerLayerConfig = {true, Yellow, 1},
                                 .lockConfig = {true, Blue, 1},
                                 .footprint = {{0, 0}},
                                 .hasStar = true,
                                 .iceCount = 1,
                                 .mysteryCount = 3});
    expect(piece, Cover::Ice, 1, false);
    // Mystery is hit while the ice is still on, and that hit counts: once the ice is gone, 2 of 3
    // are left.
    piece.HitMystery();
    piece.HitIce();
    expect(piece, Cover::Mystery, 2, false);
    piece.HitMystery();
    piece.HitMystery();
    // With the covers gone the number is that of the layer from innerLayerConfig, which is filled
    // first and needs 1 ball. The piece's own 3 come after it.
    expect(piece, Cover::None, 1, true);
    piece.ApplyKeyFromBall({true, Blue});
    expect(piece, Cover::None, 1, true);
    EXPECT_TRUE(GetPieceLook(piece, 0).innerLayer);
    piece.AddConsumedAtSegment(0);
    expect(piece, Cover::None, 3, true);
    EXPECT_FALSE(GetPieceLook(piece, 0).innerLayer);
    for (int i = 0; i < 3; ++i) piece.AddConsumedAtSegment(0);
    expect(piece, Cover::None, std::nullopt, true);

    // A stone shows no number although the piece still requires 2 balls.
    PieceModel obstacle(
        PieceConfig{.ballsRequired = 2, .footprint = {{0, 0}}, .iceCount = 1, .isObstacle = true});
    obstacle.HitIce();
    expect(obstacle, Cover::Stone, std::nullopt, false);

    expect(PieceModel(PieceConfig{.ballsRequired = 2, .footprint = {{0, 0}}, .crateHandsCount = 3}),
           Cover::Crate, 3, false);
}

// Whether the cell is covered by a collider that blocks pieces.
static bool IsSolid(const BoardRun& run, Cell cell) {
    // GridToWorld takes fractional cells, so adding MiddleOfCell probes the centre, away from the
    // colliders of neighbouring cells.
    const glm::vec2 middle(run.board->GetBoardContext().GridToWorld(glm::vec2(cell) + MiddleOfCell));
    return !Physics::Get().FindAt(middle, LayerConfig::PiecePhysicsHitLayerMask).empty();
}

// Two balls are pending when the model fills up. The collider must go at once, but the view and
// the pending victory have to wait for the second ball.
TEST(PieceViewTest, ClosesOnceTheLastBallHasLandedAndThenTheLevelIsWon) {
    BoardRun run("v1;g=3,1;p=1:RE1@1,0");
    const auto level = run.board->GetLevelModel();
    // A Ref turns false when its object is destroyed, which is how the end of the view is noticed
    // below.
    const Ref<PieceView> view = run.board->ActivePieces().front();
    for (int i = 0; i < 2; ++i) view->IncrementPendingBallAnimation();
    run.Piece(1)->AddConsumedAtSegment(0);
    EXPECT_FALSE(IsSolid(run, {1, 0}));
    view->DecrementPendingBallAnimation();
    run.stage.Run(3);
    // Three seconds would be enough to close, as the same limit below shows, so the one ball still
    // pending is what keeps the view.
    ASSERT_TRUE(view);
    EXPECT_EQ(view->GetModel(), nullptr);
    EXPECT_TRUE(level->IsVictoryPending());

    view->DecrementPendingBallAnimation();
    EXPECT_TRUE(run.stage.RunUntil([&] { return !level->IsVictoryPending(); }, 3));
    EXPECT_FALSE(view);
}

// Loading another board destroys the view in the middle of its closing. The first level must still
// hear that the piece has ended, or its victory would stay pending for good.
TEST(PieceViewTest, ReportsItsEndEvenIfTheBoardIsDestroyed) {
    BoardRun run("v1;g=3,1;p=1:RE1@1,0");
    const auto level = run.board->GetLevelModel();
    run.Piece(1)->AddConsumedAtSegment(0);
    run.stage.Run(0.2);
    EXPECT_TRUE(level->IsVictoryPending());
    run.Load("v1;g=3,1;p=1:RE1@1,0");
    run.stage.Run(0.1);
    EXPECT_FALSE(level->IsVictoryPending());
}

// The finger is a cell ahead when the piece turns the corner, where it swallows its last ball.
TEST(PieceViewTest, NeverJumpsEvenIfItIsFullAtOnce) {
    BoardRun run("v1;g=4,4;e=FFEF;p=1:PU1@0,0;b=PU@1,1");
    const PieceView& view = *run.board->ActivePieces().front();
    run.Press({0, 0});
    run.MoveTo({0, 1.4f}, 4);
    glm::vec2 seen = view.CellPosition({0, 0});
    for (int i = 1; i <= 30; ++i) {
        // The finger moves a ninth of a cell per step and reaches the corner's far side at step 9;
        // the other steps let the piece catch up.
        run.MoveTo({std::min(float(i) / 9, 1.0f), 1.4f}, 1);
        const glm::vec2 now = view.CellPosition({0, 0});
        // Half a cell in one step would be seen as a jump.
        EXPECT_LT(glm::distance(seen, now), run.board->GetBoardContext().CellSize() / 2);
        seen = now;
    }
    EXPECT_TRUE(view.IsComplete());
}

// Two joined pieces share a lock. When the first is full, the lock must move to the middle of
// cells 1 and 2, which is x = 2.
TEST(PieceViewTest, FullPartLeavesAndTheLockPassesToTheRest) {
    BoardRun run("v1;g=5,1;p=1:BL1@0,0$YE2|3:RE1@1,0;s=1+2");
    const PieceView& view = *run.board->ActivePieces().front();
    run.Piece(1)->AddConsumedAtSegment(0);
    EXPECT_FALSE(IsSolid(run, {0, 0}));
    EXPECT_TRUE(IsSolid(run, {1, 0}));
    EXPECT_TRUE(IsSolid(run, {2, 0}));
    const glm::vec2 middleOfRest(run.board->GetBoardContext().GridToWorld(glm::vec2(2, -0.5f)));
    EXPECT_EQ(view.KeyLockPosition(), middleOfRest);
}

// The piece swallows the ball half a cell before it reaches it.
TEST(PieceViewTest, FullPartClosesOnItsCellsWhileTheRestIsHeld) {
    BoardRun run("v1;g=5,2;p=1:BL1@0,0|1:RE1@0,1;s=1+2;b=BL@3,0");
    const auto piece = run.Piece(1);
    // Taken before dragging, since the segment is no longer part of the piece once it is full.
    const Ref<SceneObject> part = run.board->ActivePieces().front()->SegmentObject(0);
    run.Press({0, 0});
    // Drags in steps of a tenth of a cell and stops as soon as the full segment has split off. The
    // limit on x ends the loop if that never happens.
    for (float x = 0; piece->Segments().size() == 2 && x < 3; x += 0.1f) run.MoveTo({x, 0}, 1);
    run.stage.Run(0.15);
    const glm::vec2 cell(
        run.board->GetBoardContext().GridToWorld(glm::vec2(piece->Position()) + MiddleOfCell));
    // The part must still be closing here, or there would be no position to compare.
    ASSERT_TRUE(part);
    EXPECT_LT(glm::distance(glm::vec2(part->WorldPosition()), cell), 0.001f);
}

TEST(PieceViewTest, CellsUnderACrateCannotBeTouchedUntilItOpens) {
    BoardRun run("v1;g=4,1;p=3:RE1@0,0$BL1");
    PieceView& view = *run.board->ActivePieces().front();
    // A call replaces the covered cells of the call before, so the empty list at the end uncovers
    // both.
    view.ApplyCrateOcclusion({{1, 0}});
    EXPECT_TRUE(IsSolid(run, {0, 0}));
    EXPECT_FALSE(IsSolid(run, {1, 0}));
    const glm::vec2 visibleCell(run.board->GetBoardContext().GridToWorld(MiddleOfCell));
    EXPECT_EQ(view.KeyLockPosition(), visibleCell) << "where players can see the lock";
    view.ApplyCrateOcclusion({{0, 0}, {1, 0}});
    EXPECT_FALSE(IsSolid(run, {0, 0}));
    view.ApplyCrateOcclusion({});
    EXPECT_TRUE(IsSolid(run, {0, 0}));
    EXPECT_TRUE(IsSolid(run, {1, 0}));
}

// Shrinks the piece like a booster, to the part beside the crate.
TEST(PieceViewTest, CanBeDraggedOnWhenItShrinksBesideACrate) {
    BoardRun run("v1;g=4,1;p=3:RE2@0,0;k=1:1@0,0");
    const auto piece = run.Piece(1);
    // Position and footprint are kept from before the shrinking, because the level needs them to
    // free the cells that the piece no longer fills.
    const Cell position = piece->Position();
    const auto footprint = piece->Footprint();
    piece->ShrinkTo1x1({1, 0});
    run.board->GetLevelModel()->RefreshPieceOccupancy(*piece, position, footprint);
    // The view is built anew from the smaller model; the drag below needs colliders that match it.
    run.board->ActivePieces().back()->Rebuild();

    run.Drag({{1, 0}, {3, 0}});
    EXPECT_EQ(piece->Position(), Cell(3, 0));
}
