/*
 * Runs the rules of a level without any view and checks moves, events and dispensers. Some tests
 * move pieces through LevelPlay, which answers whether a step was possible; others build the level
 * model directly and take the part of its surroundings, by answering dispensed balls and setting
 * the time of the gate. Positions, layers, locks and crates all work on the same level, so one
 * swallowed ball can set off a chain of events, and their order is part of what is checked.
 */
#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelPlay.h"
#include "core-play/model/PieceModel.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

constexpr Cell Right(1, 0), Up(0, 1);

// Connected pieces share one model: the group 1+2 is found under id 1, with its parts as segments.
// Gives null for an id the level doesn't have.
std::shared_ptr<PieceModel> PieceOf(const LevelPlay& play, int id) {
    for (const auto& piece : play.Level().Pieces())
        if (piece->Id() == id) return piece;
    return nullptr;
}

// Records the events of the rules, one line each. Like a view it subscribes after the level itself, so a
// revealed piece that is served at once is closed before its reveal is recorded.
class Journal : EventListener {
public:
    explicit Journal(LevelModel& level) {
        // Crates are in this list too, with negative ids counting down from -1, which is where the
        // line "-1: crate opened" comes from.
        for (const auto& piece : level.Pieces()) {
            const int id = piece->Id();
            Hear(piece->OnSegmentProgressChanged, id, "swallows for {}",
                 [](auto& segment) { return segment.id; });
            Hear(piece->OnNextLayerPromoted, id, "shows the outer layer of {}",
                 [](auto& segment) { return segment.id; });
            Hear(piece->OnSegmentRemoved, id, "loses segment {}", [](int index) { return index; });
            Hear(piece->OnLockProgressChanged, id, "key {}", [](int keys, int) { return keys; });
            Hear(piece->OnLockStateChanged, id, "unlocked", [] { return 0; });
            Hear(piece->OnIceProgressChanged, id, "ice hit {}", [](int hits, int) { return hits; });
            Hear(piece->OnIceStateChanged, id, "ice broken", [] { return 0; });
            Hear(piece->OnMysteryProgressChanged, id, "mystery hit {}", [](int hits, int) { return hits; });
            Hear(piece->OnMysteryStateChanged, id, "revealed", [] { return 0; });
            Hear(piece->OnCrateOpened, id, "crate opened", [] { return 0; });
            Hear(piece->OnRemoved, id, "closes, victory pending: {}",
                 [&] { return level.IsVictoryPending(); });
        }
        Listen(level.OnLevelCompleted, [this] { _lines.push_back("won"); });
    }

    // Empties the journal, so each check sees only what happened since the one before.
    std::vector<std::string> Take() { return std::exchange(_lines, {}); }

private:
    // The result of detail fills the placeholder in what, and the id goes in front. Events without
    // a number return 0, which is ignored because their text has no placeholder.
    template <class... Args, class Detail>
    void Hear(Event<Args...>& event, int id, std::string_view what, Detail detail) {
        Listen(event, [=, this](Args... args) {
            _lines.push_back(fmt::format("{}: {}", id, fmt::format(fmt::runtime(what), detail(args...))));
        });
    }

    std::vector<std::string> _lines;
};

TEST(LevelRules, RaiseTheEventsOfALevelInOrder) {
    // A connected piece (red, and blue below a yellow layer), a locked and frozen green one, a hidden orange
    // one in front of a dispenser, and a crate.
    LevelPlay play(
        LevelCodec::Decode("v1;g=6,4;p=1:RE1@0,1|1:BL1@0,0#YE1|1:DG1@0,3i1$PI1|1:OR1@4,2m2;"
                           "b=RE@1,1?PI|YE@1,0|BL@2,0^|DG@1,3;d=BL@5,2(OR);k=1:1@4,0;s=1+2"));
    Journal journal(play.Level());

    EXPECT_FALSE(play.Move(PieceOf(play, 3), Right));
    ASSERT_TRUE(play.Move(PieceOf(play, 1), Right));
    // The red segment is full after one ball and leaves, and the pink key of that ball opens the
    // lock of piece 3. The yellow ball fills the layer above blue. No ice or mystery is hit yet,
    // because the connected piece as a whole isn't complete.
    EXPECT_THAT(journal.Take(),
                ElementsAre("1: swallows for 0", "1: loses segment 0", "3: key 1", "3: unlocked",
                            "1: swallows for 1", "1: shows the outer layer of 1"));
    EXPECT_FALSE(play.Level().IsCellOccupied({1, 1}));
    EXPECT_TRUE(play.Level().IsCellOccupied({1, 0}));

    // Unlocked but still frozen, so it stays.
    EXPECT_FALSE(play.Move(PieceOf(play, 3), Right));
    ASSERT_TRUE(play.Move(PieceOf(play, 1), Right));
    // The blue ball completes the connected piece, which counts as one hit for ice and mystery
    // alike. The crate needs one ball, yet the two balls of the first move left it shut; it opens
    // with this one, which carries a hand.
    EXPECT_THAT(journal.Take(),
                ElementsAre("1: swallows for 1", "3: ice hit 1", "3: ice broken", "4: mystery hit 1",
                            "1: closes, victory pending: false", "-1: crate opened"));

    ASSERT_TRUE(play.Move(PieceOf(play, 3), Right));
    // The second mystery hit reveals piece 4, which takes the orange ball from the dispenser
    // beside it while piece 3 is still closing. That is why piece 4 closes first, and why victory
    // is already pending before the win is reported.
    EXPECT_THAT(journal.Take(), ElementsAre("3: swallows for 0", "4: mystery hit 2", "4: swallows for 0",
                                            "4: closes, victory pending: true", "4: revealed",
                                            "3: closes, victory pending: true", "won"));
    EXPECT_TRUE(play.IsWon());
    EXPECT_TRUE(play.Level().Dispensers()[0]->IsEmpty());
}

TEST(LevelRules, BlockPiecesAtObstacles) {
    struct Case {
        std::string_view what, text;
        Cell step;
        bool moves;
    };
    // Piece 1 tries a single step. A text without e leaves the whole board open, and in the wall
    // case e=3 opens only cells 0 and 1. The last two cases differ in cover: a crate over the only
    // cell holds the piece, while one over a single cell of two doesn't.
    constexpr Case Cases[] = {
        {"free floor", "v1;g=3,1;p=1:RE1@1,0", Right, true},
        {"the edge", "v1;g=3,1;p=1:RE1@1,0", Up, false},
        {"a wall", "v1;g=3,1;e=3;p=1:RE1@1,0", Right, false},
        {"a piece", "v1;g=3,1;p=1:RE1@1,0|1:RE1@2,0o", Right, false},
        {"a crate", "v1;g=3,1;p=1:RE1@1,0;k=1:1@2,0", Right, false},
        {"a dispenser", "v1;g=3,1;p=1:RE1@1,0;d=TU@2,0(BL)", Right, false},
        {"its own cells", "v1;g=3,1;p=3:RE1@0,0", Right, true},
        {"another axis", "v1;g=3,3;p=1:RE1@1,0=H", Up, false},
        {"a ball to swallow", "v1;g=3,1;p=1:RE1@1,0;b=RE@2,0", Right, true},
        {"a ball of another colour", "v1;g=3,1;p=1:RE1@1,0;b=BL@2,0", Right, false},
        {"a starred ball", "v1;g=3,1;p=1:RE1@1,0;b=RE@2,0*", Right, false},
        {"a ball before an obstacle piece", "v1;g=3,1;p=1:RE1@1,0o;b=RE@2,0", Right, false},
        {"a gate of its colour", "v1;g=3,1;p=1:RE1@1,0;x=RE@2,0", Right, true},
        {"a gate of another colour", "v1;g=3,1;p=1:RE1@1,0;x=BL@2,0", Right, false},
        {"a gate before a stone of its colour", "v1;g=3,1;p=1:RE1@1,0o;x=RE@2,0", Right, false},
        {"a crate that hides it", "v1;g=3,1;p=1:RE1@1,0;k=1:1@1,0", Right, false},
        {"a crate over its other half", "v1;g=3,1;p=3:RE1@0,0;k=1:1@0,0", Right, true},
    };
    for (const auto& [what, text, step, moves] : Cases) {
        LevelPlay play(LevelCodec::Decode(text));
        EXPECT_EQ(play.Move(PieceOf(play, 1), step), moves) << what;
    }
}

TEST(LevelRules, ServePiecesThatStayAtADispenserOneBallAPause) {
    const auto gate = std::make_shared<VisualDispenseGate>(0.3f);
    const auto level = std::make_shared<LevelModel>(
        LevelCodec::Decode("v1;g=4,1;p=1:RE1@3,0*|1:RE3@0,0#YE1;d=TU@2,0(RE+RE+RE*+RE)"), gate);
    const auto piece = level->Pieces()[1];
    const auto dispenser = level->Dispensers()[0];
    bool isRefused = false;
    // The level only announces a ball. Feeding the piece and emptying the dispenser is up to the
    // listener, so without this subscription the counts would never change.
    const auto serving =
        level->OnBallDispensed.Subscribe([&](auto taker, auto from, Cell, const BallConfig&) {
            if (isRefused) return gate->ForceBeginPowerUpDispense(*from);
            taker->AddConsumedAtSegment(0);
            from->TryPop();
        });

    gate->Tick(10);
    // The piece is at the dispenser, but its outer layer is yellow and the front ball red.
    piece->SetPosition({1, 0});
    EXPECT_EQ(dispenser->Count(), 4);
    piece->AddConsumedAtSegment(0);  // the yellow layer is full
    EXPECT_EQ(dispenser->Count(), 3);
    // The first ball left at 10 with a pause of 0.3 seconds, so 10.25 is too early and 10.35 late
    // enough.
    gate->Tick(10.25);
    EXPECT_EQ(dispenser->Count(), 3);
    gate->Tick(10.35);
    EXPECT_EQ(dispenser->Count(), 2);

    isRefused = true;
    // The listener takes no ball this time, and afterwards the dispenser must not be left in a
    // pause.
    gate->Tick(11);
    EXPECT_EQ(dispenser->Count(), 2);
    EXPECT_FALSE(gate->IsCoolingDown(*dispenser));
    isRefused = false;

    // Two plain balls are gone, which leaves the starred one in front of a plain one. The plain
    // ball has to come forward, since the piece without a star can't take the other.
    ASSERT_TRUE(dispenser->TryBubbleToFront(1));  // as a booster does
    piece->SetPosition({0, 0});
    // Leaving and coming back asks for a ball at once, with no tick in between. It is the third
    // red one and completes the piece.
    piece->SetPosition({1, 0});
    EXPECT_TRUE(piece->IsComplete());
    gate->Tick(12);  // the starred piece waits on the other side
    EXPECT_TRUE(dispenser->IsEmpty());
    EXPECT_TRUE(level->IsVictoryPending());
}

TEST(LevelRules, HoldForWhatJoinsARunningLevel) {
    const auto level = std::make_shared<LevelModel>(LevelCodec::Decode("v1;g=4,1;e=3"));
    const auto dispenser = std::make_shared<DispenserModel>(
        DispenserConfig{.position = {3, 0}, .balls = {{.color = ElementColor::Red}}});
    // The text opens only cells 0 and 1. Floor, dispenser and the cell that triggers it are added
    // by hand, as three separate steps.
    level->RegisterEmptyCell({2, 0});
    level->RegisterDispenser(dispenser);
    level->RegisterDispenserTrigger({2, 0}, dispenser);
    int added = 0;
    const auto adding = level->OnPieceAdded.Subscribe([&](const auto&) { ++added; });
    const auto piece = std::make_shared<PieceModel>(
        PieceConfig{.color = ElementColor::Red, .ballsRequired = 1, .footprint = {{0, 0}, {1, 0}}});
    level->AttachPiece(piece);
    // Attaching the same piece again must not announce it twice.
    level->AttachPiece(piece);
    EXPECT_EQ(added, 1);

    const auto serving = level->OnBallDispensed.Subscribe(
        [](const auto& taker, auto&&...) { taker->AddConsumedAtSegment(0); });
    piece->SetPosition({1, 0});
    // The piece covered this cell before the step and covers it after it, so a careless update
    // would count it twice or lose it.
    const auto* shared = level->Grid().GetCell({1, 0});
    EXPECT_EQ(shared->PieceCount(), 1);
    EXPECT_EQ(shared->EmptyCount(), 1);
    piece->SetPosition({0, 0});
    level->SetDispenseGate(std::make_shared<AutoCompleteDispenseGate>());
    // The piece has to reach the trigger cell anew after the gate was set; the single ball it
    // needs then completes it.
    piece->SetPosition({1, 0});
    EXPECT_TRUE(level->IsVictoryPending());
}

TEST(LevelRules, StrikeTheNearestCrateAndTheLaterOfTwo) {
    const auto level = std::make_shared<LevelModel>(LevelCodec::Decode("v1;g=8,8;k=1:1@5,2|1:1@2,5|1:1@7,7"));
    // The crates at (5, 2) and (2, 5) are both three cells away, and the later one, -2, is chosen.
    // From (6, 6) the crate at (7, 7) is plainly nearest.
    EXPECT_EQ(level->TryGetHammerTargetPiece({2, 2})->Id(), -2);
    EXPECT_EQ(level->TryGetHammerTargetPiece({6, 6})->Id(), -3);
}

// A booster that was paid for must not make a level unwinnable.
TEST(LevelRules, LeaveLockCoversAndMissingBallsToAPieceThatShrinks) {
    const auto level = std::make_shared<LevelModel>(LevelCodec::Decode("v1;g=4,4;p=F:RE4@1,0i1m1#YE2$PI1"));
    const auto piece = level->Pieces()[0];
    piece->HitIce();
    piece->HitMystery();
    level->ApplyKeyToAllPieces({true, ElementColor::Pink});
    piece->AddConsumedAtSegment(0);

    // Position and footprint are taken before the shrink, because the refresh needs them to free
    // the cells the piece no longer covers.
    const Cell oldPosition = piece->Position();
    const auto oldFootprint = piece->Footprint();
    piece->ShrinkTo1x1({2, 0});
    level->RefreshPieceOccupancy(*piece, oldPosition, oldFootprint);

    EXPECT_FALSE(piece->IsLocked() || piece->IsIced() || piece->IsMystery());
    // The argument of the shrink is a cell of the board, not an offset from the old position (1,
    // 0), which would give x = 3.
    for (int x = 0; x < 4; ++x) EXPECT_EQ(level->IsCellOccupied({x, 0}), x == 2);
    // One of two yellow balls was taken, so one yellow and four red remain. The smaller size
    // doesn't lower the need.
    EXPECT_EQ(piece->RemainingBalls(), 5);
    EXPECT_EQ(piece->GetActiveColor(0), ElementColor::Yellow);
    // The first ball fills the yellow layer and the second counts for red, which leaves three of
    // four.
    piece->AddConsumedAtSegment(0);
    piece->AddConsumedAtSegment(0);
    piece->ShrinkTo1x1({2, 0});
    EXPECT_EQ(piece->RemainingBalls(), 3);
    EXPECT_EQ(piece->GetActiveColor(0), ElementColor::Red);

    // Shrinks the piece in the middle of its own progress event. The ball just counted must
    // survive that, or three balls would not be enough to finish.
    const auto shrinking = piece->OnSegmentProgressChanged.Subscribe([&](const auto&) {
        piece->ShrinkTo1x1({2, 0});
    });
    for (int ball = 0; ball < 3; ++ball) piece->AddConsumedAtSegment(0);
    EXPECT_TRUE(level->IsVictoryPending());
}

}  // namespace
