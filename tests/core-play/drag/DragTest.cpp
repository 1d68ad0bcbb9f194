/*
 * Plays drags on small levels in the real game and checks the order of events, the final cells,
 * the sounds and the handling of several fingers. A BoardRun loads the level and sends the
 * touches, and a Journal turns the game's events into lines that are compared as a whole. Where
 * the exact frame matters, touches go straight to Input, so that several of them arrive together.
 * The last test has no fixed expectations but rules that must hold after each of its random drags.
 */
#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/BoardRun.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/sound/Sounds.h"
#include "engine/ui/Button.h"

#include <gmock/gmock.h>

#include <glm/geometric.hpp>

namespace {

using testing::DoubleNear;
using testing::ElementsAre;

// Records the events of a drag, one line each.
class Journal : EventListener {
public:
    // Subscribes to the level and the pieces that exist now. So it has to be made after the level
    // is loaded, and it would hear nothing from the pieces of a level loaded later.
    explicit Journal(BoardRun& run) {
        GameController& game = *run.controller;
        Note(game.OnPieceDragBegan, [](PieceView& view) { return fmt::format("{} held", view.Id()); });
        // Names no piece. The line belongs to the last "held" before it, as one drag ends before
        // the next one begins.
        Note(game.OnPieceDragEnded, [](PieceView&) { return "let go"; });
        Note(game.OnLevelCompleted, [] { return "won"; });
        // Crates are reported here as well: "-1 full" in the scripts is a crate that goes away,
        // not a piece that has swallowed its balls.
        Note(run.board->GetLevelModel()->OnPieceRemoved,
             [](const auto& piece) { return fmt::format("{} full", piece->Id()); });
        for (const auto& piece : run.board->GetLevelModel()->Pieces()) {
            // The events of a piece don't say which piece raised them, so each listener keeps a
            // copy of the id.
            const int id = piece->Id();
            Note(piece->OnPositionChanged,
                 [id](Cell, Cell to) { return fmt::format("{} at {},{}", id, to.x, to.y); });
            Note(piece->OnSegmentProgressChanged,
                 [id](const PieceSegmentData&) { return fmt::format("{} swallows", id); });
            Note(piece->OnNextLayerPromoted,
                 [id](const PieceSegmentData&) { return fmt::format("{} shows its outer layer", id); });
            Note(piece->OnSegmentRemoved, [id](int) { return fmt::format("{} loses a part", id); });
            // The event carries no state, so any change of the lock is written as "unlocked". The
            // same goes for "revealed" below.
            Note(piece->OnLockStateChanged, [id] { return fmt::format("{} unlocked", id); });
            Note(piece->OnCrateOpened, [] { return "crate opened"; });
            Note(piece->OnMysteryStateChanged, [id] { return fmt::format("{} revealed", id); });
        }
    }

    // Empties the journal, so that a test with several parts compares only what has happened since
    // the last call.
    std::vector<std::string> Take() { return std::exchange(_lines, {}); }

private:
    // Deduces the arguments from the event, so one function serves events with none, one or two of
    // them. The line is made while the event is raised, which keeps the order and leaves no
    // reference to an argument behind.
    template <class... Args, class Tell>
    void Note(Event<Args...>& event, Tell tell) {
        // emplace_back builds the string, so tell may return a literal or a formatted string.
        Listen(event, [this, tell](Args... args) { _lines.emplace_back(tell(args...)); });
    }

    std::vector<std::string> _lines;
};

}  // namespace

// Compares the whole journal, so an event too many fails just like a missing one or a wrong order.
TEST(Drag, RaisesItsEventsInOrder) {
    struct Script {
        const char* name;
        const char* level;
        // Each inner list is one drag from press to release. The finger goes down at its first
        // cell.
        std::vector<std::vector<glm::vec2>> drags;
        std::vector<std::string> events;
    };
    // In the first script the piece takes balls at 1,0 and 2,0 and is full, so "1 at 3,0" never
    // comes although the finger goes there. A piece that is held but blocked leaves just "held"
    // and "let go", like the first drag of "mystery". In the last script only the fourth drag
    // picks up anything, so four drags leave two lines.
    const Script scripts[] = {
        {"full in the hand",
         "v1;g=4,2;e=FF;p=1:RE2@0,0;b=RE@1,0|RE@2,0",
         {{{0, 0}, {3, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "1 swallows", "1 full", "let go", "won"}},
        {"full before it moves",
         "v1;g=4,1;e=F;p=3:RE1@0,0;b=RE@1,0",
         {{{0, 0}, {2, 0}}},
         {"1 swallows", "1 full", "1 held", "let go", "won"}},
        // The red ball blocks the piece until it has swallowed the blue one.
        {"inner layer",
         "v1;g=3,2;e=3F;p=1:RE1@1,1#BL1;b=BL@0,1|RE@2,1",
         {{{1, 1}, {2, 1}, {0, 1}, {2, 1}}},
         {"1 held", "1 at 0,1", "1 swallows", "1 shows its outer layer", "1 at 1,1", "1 at 2,1", "1 swallows",
          "1 full", "let go", "won"}},
        // The second blue ball stays under the piece, which has turned red, and doesn't block it.
        {"one ball too many",
         "v1;g=2,4;e=FF;p=3:RE1@0,0#BL1;b=BL@0,2|BL@1,2|RE@0,3",
         {{{0, 0}, {0, 1.5f}, {0, 3}}},
         {"1 held", "1 at 0,1", "1 at 0,2", "1 swallows", "1 shows its outer layer", "1 at 0,3", "1 swallows",
          "1 full", "let go", "won"}},
        {"two parts",
         "v1;g=5,2;e=3FF;p=1:BL1@0,0|1:RE2@0,1;s=1+2;b=BL@1,0|RE@1,1|RE@2,1",
         {{{0, 0}, {3, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 loses a part", "1 swallows", "1 at 2,0", "1 swallows",
          "1 full", "let go", "won"}},
        // The second ball arrives long after the piece was released.
        {"dispenser",
         "v1;g=4,1;e=7;p=1:RE2@0,0;d=BL@3,0(RE+RE)",
         {{{0, 0}, {2, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "let go", "1 swallows", "1 full", "won"}},
        {"two parts of one colour",
         "v1;g=4,2;e=FF;p=1:RE1@0,0|1:RE1@0,1;s=1+2;b=RE@2,1|RE@3,1",
         {{{0, 0}, {2, 0}, {3, 0}, {3, 1}}},
         {"1 held", "1 at 1,0", "1 at 2,0", "1 swallows", "1 loses a part", "1 at 3,0", "1 at 3,1",
          "1 swallows", "1 full", "let go", "won"}},
        {"two parts at two dispensers",
         "v1;g=4,2;e=77;p=1:CY1@0,0|1:RE1@0,1;s=1+2;d=BL@3,0(CY)|BL@3,1(RE)",
         {{{0, 0}, {2, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 loses a part", "1 swallows", "1 full", "1 at 2,0", "let go",
          "won"}},
        {"mystery",
         "v1;g=4,2;e=FF;p=1:RE1@0,0|1:BL1@0,1m1;b=RE@1,0|BL@1,1",
         {{{0, 1}, {3, 1}}, {{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}},
         {"2 held", "let go", "1 held", "1 at 1,0", "1 swallows", "2 revealed", "1 full", "let go", "2 held",
          "2 at 1,1", "2 swallows", "2 full", "let go", "won"}},
        // Key and hammer take effect when they reach their targets. The blue ball lies under the crate.
        {"key and hammer",
         "v1;g=4,2;e=FF;p=1:RE2@0,0|1:BL1@0,1$YE1;b=RE@1,0?YE|RE@2,0^|BL@2,1;k=1:1@2,1",
         {{{0, 0}, {2, 0}}, {{0, 1}, {2, 1}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "1 swallows", "1 full", "let go", "2 unlocked",
          "-1 full", "crate opened", "2 held", "2 at 1,1", "2 at 2,1", "2 swallows", "2 full", "let go",
          "won"}},
        {"gate of its colour",
         "v1;g=4,2;e=FF;p=1:RE1@0,0|1:BL1@0,1;x=RE@1,0|RE@1,1",
         {{{0, 1}, {2, 1}}, {{0, 0}, {2, 0}}},
         {"2 held", "let go", "1 held", "1 at 1,0", "1 at 2,0", "let go"}},
        // A plain and a starred part of the same colour pass together.
        {"gate before a star",
         "v1;g=4,2;e=FF;p=1:RE1@0,0|1:RE1@0,1*;s=1+2;x=RE@1,0|RE@1,1",
         {{{0, 0}, {2, 0}}},
         {"1 held", "1 at 1,0", "1 at 2,0", "let go"}},
        // The red part stands on its gate, which the blue part can't enter.
        {"gate under one part",
         "v1;g=6,1;e=3F;p=1:RE1@1,0|1:BL1@0,0;s=1+2;x=RE@2,0;b=RE@5,0",
         {{{0, 0}, {4, 0}}},
         {"1 held", "1 at 2,0", "let go"}},
        // The piece needs one of the two balls under it. The other one doesn't block it.
        {"wide piece on a ball too many",
         "v1;g=5,2;p=3:RE1@0,1#BL1;b=BL@0,0|BL@1,0",
         {{{0, 1}, {0, 0}, {2, 0}}},
         {"1 held", "1 at 0,0", "1 swallows", "1 shows its outer layer", "1 at 1,0", "1 at 2,0", "let go"}},
        // A tap doesn't move the piece, but a drag pulls it out. Then it can be touched anywhere.
        {"half under a crate",
         "v1;g=5,1;e=1F;p=3:RE2@0,0;k=1:1@0,0",
         {{{1, 0}, {1.2f, 0}}, {{1, 0}, {3, 0}}, {{2, 0}, {1, 0}}},
         {"1 held", "let go", "1 held", "1 at 1,0", "1 at 2,0", "let go", "1 held", "1 at 1,0", "let go"}},
        // The ice breaks when the purple piece leaves, and the dispenser serves the red one immediately.
        {"thawed at a dispenser",
         "v1;g=7,3;e=1FFFFF;p=1:RE1@3,1i1|1:PU1@5,2;d=TU@2,1(RE);b=PU@6,2",
         {{{5, 2}, {6, 2}}},
         {"2 held", "2 at 6,2", "2 swallows", "1 swallows", "1 full", "2 full", "let go", "won"}},
        {"unlocked at a dispenser",
         "v1;g=7,3;e=1FFFFF;p=1:RE1@3,1$PU1|1:PU1@5,2;d=TU@2,1(RE);b=PU@6,2?PU",
         {{{5, 2}, {6, 2}}},
         {"2 held", "2 at 6,2", "2 swallows", "2 full", "let go", "1 swallows", "1 full", "1 unlocked",
          "won"}},
        {"revealed under ice at a dispenser",
         "v1;g=7,3;e=1FFFFF;p=1:RE1@3,1i2m1|1:PU1@5,2|1:BL1@5,0;d=TU@2,1(RE);b=PU@6,2|BL@6,0",
         {{{5, 2}, {6, 2}}, {{5, 0}, {6, 0}}},
         {"2 held", "2 at 6,2", "2 swallows", "1 revealed", "2 full", "let go", "3 held", "3 at 6,0",
          "3 swallows", "1 swallows", "1 full", "3 full", "let go", "won"}},
        {"under a crate at a dispenser",
         "v1;g=7,3;e=1FFFFF;p=1:RE1@3,1|1:PU2@4,2;d=TU@2,1(RE);b=PU@5,2|PU@6,2^;k=1:1@3,1",
         {{{4, 2}, {6, 2}}},
         {"2 held", "2 at 5,2", "2 swallows", "2 at 6,2", "2 swallows", "2 full", "let go", "-1 full",
          "1 swallows", "1 full", "crate opened", "won"}},
        {"what can't be dragged",
         "v1;g=4,1;e=F;p=1:RE1@0,0i1|1:RE1@1,0$BL1|1:RE1@3,0o;k=1:1@2,0",
         {{{0, 0}, {1, 0}}, {{1, 0}, {0, 0}}, {{2, 0}, {3, 0}}, {{3, 0}, {2, 0}}},
         {"3 held", "let go"}},
    };
    for (const Script& script : scripts) {
        SCOPED_TRACE(script.name);
        // A new game for each script, so nothing carries over from the one before.
        BoardRun run(script.level);
        Journal journal(run);
        for (const auto& way : script.drags) {
            run.Drag(way);
            // Gives late events their time: a ball from a dispenser, a key or a hammer may arrive
            // after the release, and "won" comes after "let go".
            run.stage.Run(2);
        }
        EXPECT_EQ(journal.Take(), script.events);
    }
}

// Press, a flick round a corner and the release arrive within two frames.
TEST(Drag, QuickReleaseSkipsNoCells) {
    BoardRun run("v1;g=4,2;e=8F;p=1:RE3@0,0;b=RE@1,0|RE@3,0");
    Journal journal(run);
    // Goes to Input and not through run.Press and run.MoveTo, which would play frames in between
    // and let the piece keep up.
    Input::Get().Press(0, run.ScreenPosition({0, 0}));
    Input::Get().Move(0, run.ScreenPosition({1, 0}));
    Input::Get().Release(0, run.ScreenPosition({3, 1}));
    run.stage.Run(0.1);
    // The finger jumps from 1,0 to 3,1, yet the piece passes 2,0 and 3,0 one by one and takes the
    // ball at 3,0 on its way.
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "1 at 3,0",
                                            "1 swallows", "1 at 3,1", "let go"));
}

TEST(Drag, BallsFallToTheLowerRimOfTheirPiece) {
    BoardRun run("v1;g=3,3;p=10101:RE3@0,0;b=RE@1,2|RE@2,0");
    std::vector<double> falls;
    // The listeners below refer to start and falls, so both have to be declared before the
    // subscriptions and outlive them.
    double start = 0;
    const Subscription taking =
        BallFlights::Get().OnTaken.Subscribe([&](const auto&) { start = Clock::Get().Time(); });
    const Subscription landing = BallFlights::Get().OnLanded.Subscribe(
        [&](const auto&) { falls.push_back(Clock::Get().Time() - start); });
    run.Press({0, 0});
    for (const float x : {1.0f, 2.0f}) {
        run.MoveTo({x, 0});
        // Longer than the longest fall. There is only one start time, so the second ball must not
        // be taken before the first one has landed.
        run.stage.Run(0.5);
    }
    // The first ball is taken at 1,2, two rows above the lower rim, and falls for 0.4 seconds. The
    // second one is taken in the lowest row and needs 0.2.
    EXPECT_THAT(falls, ElementsAre(DoubleNear(0.4, 0.03), DoubleNear(0.2, 0.03)));
}

TEST(Drag, LevelCanBeWonWhileAnObstacleIsHeld) {
    BoardRun run("v1;g=5,2;e=F7;p=1:RE2@1,0|1:BL1@0,1o;d=BL@3,0(RE+RE)");
    Journal journal(run);
    run.Drag({{1, 0}, {2, 0}});
    // Follows the release at once, so that piece 2 is already held when the second ball from the
    // dispenser reaches piece 1.
    run.Press({0, 1});
    run.stage.Run(3);
    // The test doesn't lift the finger, so the second "let go" comes from the game itself, which
    // ends the drag before it reports the win.
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 swallows", "1 at 2,0", "let go", "2 held",
                                            "1 swallows", "1 full", "let go", "won"));
}

// The red part leaves while the finger is far ahead.
TEST(Drag, RestOfAJoinedPieceFollowsAQuickFinger) {
    // The finger covers seven cells in this number of frames. With 1 it is at its goal before the
    // red part has even met its ball at 2,0.
    for (const int frames : {1, 3, 6}) {
        BoardRun run("v1;g=9,2;p=1:RE1@0,0|1:BL2@0,1;s=1+2;b=RE@2,0");
        run.Press({0, 1});
        run.MoveTo({7, 1}, frames);
        // Checked while the finger is still down. The position keeps the anchor of the whole
        // piece: the blue part is one cell above it, so with the finger at 7,1 the piece is at
        // 7,0.
        EXPECT_EQ(run.Piece(1)->Position(), Cell(7, 0)) << frames;
    }
}

// It has no colour any more when it has taken its last ball.
TEST(Drag, FullPieceStaysOnFloorOfItsColour) {
    BoardRun run("v1;g=4,1;p=3:RE1@0,0;b=RE@3,0;x=RE@2,0");
    // Fetched before the drag, because a full piece is removed from the level and might not be
    // found by its id afterwards.
    const auto piece = run.Piece(1);
    run.Drag({{0, 0}, {2, 0}});
    EXPECT_TRUE(piece->IsComplete());
    EXPECT_EQ(piece->Position(), Cell(2, 0));
}

// The other piece gets its last ball from the dispenser.
TEST(Drag, PieceRevealedWhileHeldTakesItsBalls) {
    BoardRun run("v1;g=5,2;e=FF7;p=1:RE2@1,0|1:BL1@0,1m1;d=BL@3,0(RE+RE);b=BL@2,1");
    Journal journal(run);
    run.Drag({{1, 0}, {2, 0}});
    run.Press({0, 1});
    // Time for the dispenser's second ball to reach piece 1. Piece 2 is revealed by that while the
    // finger rests on it.
    run.stage.Run(1);
    run.MoveTo({2, 1});
    run.stage.Release();
    // Taken right after the release, with no time played, so the list ends before a "won" could
    // follow.
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 swallows", "1 at 2,0", "let go", "2 held",
                                            "1 swallows", "2 revealed", "1 full", "2 at 1,1", "2 at 2,1",
                                            "2 swallows", "2 full", "let go"));
}

TEST(Drag, EndsEvenIfAListenerThrows) {
    BoardRun run("v1;g=4,2;e=FF;p=1:RE1@0,0|1:BL1@0,1");
    Journal journal(run);
    // Generic, so that it fits both events although their arguments differ.
    const auto fail = [](const auto&...) { throw std::runtime_error("A listener fails"); };
    const Subscription atTheBeginning = run.controller->OnPieceDragBegan.Subscribe(fail);
    const Subscription whenItMoves = run.Piece(2)->OnPositionChanged.Subscribe(fail);
    // Three errors: both drags fail at their beginning, and piece 2 fails once more when it moves
    // to 1,1. Piece 1 has no failing listener for its moves.
    for (int i = 0; i < 3; ++i) run.stage.ExpectError("A listener fails");
    run.Drag({{0, 0}, {2, 0}});
    run.Press({0, 1});
    // The release itself is at a new cell, so the move that throws and the end of the drag fall
    // together. "let go" must come all the same.
    Input::Get().Release(0, run.ScreenPosition({1, 1}));
    run.stage.Run(0.1);
    EXPECT_THAT(journal.Take(),
                ElementsAre("1 held", "1 at 1,0", "1 at 2,0", "let go", "2 held", "2 at 1,1", "let go"));
}

TEST(Drag, FollowsOnlyTheFingerThatStartedIt) {
    BoardRun run("v1;g=5,2;e=3FF;p=1:RE1@0,0|1:BL1@0,1");
    Journal journal(run);
    run.Press({0, 0});
    // Finger 1 presses, moves and lifts on piece 2 while finger 0 holds piece 1. None of this may
    // show in the journal.
    run.stage.Press(run.ScreenPosition({0, 1}), 1);
    run.stage.Move(run.ScreenPosition({3, 1}), 1);
    run.stage.Release(1);
    run.MoveTo({1, 0});
    run.stage.Release();
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 1,0", "let go"));

    // One finger is lifted in the frame in which the other one touches.
    run.Press({0, 1});
    // Doesn't play a frame by itself, so this release waits for the press of finger 1 in the next
    // line. The first drag still has to end before the second one begins.
    Input::Get().Release(0, run.ScreenPosition({1, 1}));
    run.stage.Press(run.ScreenPosition({1, 0}), 1);
    run.stage.Move(run.ScreenPosition({2, 0}), 1);
    run.stage.Release(1);
    EXPECT_THAT(journal.Take(), ElementsAre("2 held", "2 at 1,1", "let go", "1 held", "1 at 2,0", "let go"));

    // One finger presses a button in the frame in which the other one grabs a piece.
    Input::Get().Press(1, Scenes::Get().Find<Button>()->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    run.Drag({{2, 0}, {3, 0}});
    // Finger 1 hasn't been lifted, so its touch still belongs to the button after the whole drag
    // of finger 0.
    EXPECT_TRUE(UITouches::Get().IsTaken(1));
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 3,0", "let go"));
}

TEST(Drag, EndsInPlaceWhenTheScreenRotates) {
    BoardRun run("v1;g=5,8;p=1:RE2@2,4;b=RE@0,0");
    run.Press({2, 4});
    run.MoveTo({3, 5});
    // The finger is still down. Its old screen point now means another place on the board, so a
    // drag that simply went on could pull the piece away from 3,5.
    Device::Get().SetScreen({2340, 1080});
    run.stage.Run(0.5);
    EXPECT_EQ(run.Piece(1)->Position(), Cell(3, 5));
    // BoardRun asks the camera for each touch, so this drag already uses the rotated layout. It
    // also shows that the piece can be picked up again.
    run.Drag({{3, 5}, {4, 5}});
    EXPECT_EQ(run.Piece(1)->Position(), Cell(4, 5));
}

// A booster blocks dragging until its target is tapped.
TEST(Drag, DoesNotStartWithTheTapThatUnblocksTheBoard) {
    // Plays the part of the booster: unblocks all pieces in the frame in which it sees a touch.
    class Target final : public Component {
    public:
        struct Settings {
            GameController* game;
        };
        explicit Target(Settings settings) : _game(*settings.game) {}
        void OnUpdate() override {
            if (!Input::Get().Touches().empty()) _game.SetAllPieceInput(true);
        }

    private:
        GameController& _game;
    };
    BoardRun run("v1;g=3,1;p=1:RE1@0,0");
    Journal journal(run);
    run.controller->SetAllPieceInput(false);
    auto& target = run.controller->Object().Add<Target>({run.controller});
    run.Press({0, 0});
    // The board is free from here on, while the same finger stays down.
    target.SetEnabled(false);
    run.MoveTo({2, 0});
    run.stage.Release();
    // ElementsAre without arguments matches only an empty list: the finger that unblocked the
    // board drags nothing, even when it moves on.
    EXPECT_THAT(journal.Take(), ElementsAre());

    // A new press works, so the piece was really unblocked and only the first touch was ignored.
    run.Drag({{0, 0}, {1, 0}});
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 1,0", "let go"));
}

// The dispenser fills the red piece as soon as it is free.
TEST(Drag, CoversPlayTheirSoundEvenIfTheirPieceIsFilledAtOnce) {
    struct Case {
        const char *level, *sound;
    };
    // In both levels the ball at 1,0 is what frees the red piece, once from its mystery cover and
    // once from its lock.
    for (const auto& [level, sound] : {
             Case{"v1;g=5,2;e=3EF;p=1:BL1@0,0|1:RE1@3,1m1;b=BL@1,0;d=BL@4,1(RE+RE)", "mystery_reveal"},
             Case{"v1;g=5,2;e=3EF;p=1:BL2@0,0|1:RE1@3,1$YE1;b=BL@1,0?YE;d=BL@4,1(RE+RE)", "lock_unlock"},
         }) {
        BoardRun run(level);
        run.Press({0, 0});
        run.MoveTo({1, 0});
        // Looks again and again for up to two seconds, as a sound is counted only while it plays.
        // Exactly one may be heard at a time.
        EXPECT_TRUE(run.stage.RunUntil([&] { return Sounds::Get().CountPlaying(sound) == 1; }, 2)) << sound;
    }
}

// A level with every kind of element, and random touches.
TEST(Drag, PiecesAlwaysComeToRestInFreeCells) {
    BoardRun run(
        "v1;g=7,10;e=3F7FFFFFFFCFFFFFBF;"
        "p=3:YE1@5,9m2|301:RE1@0,7#YE3|3:BL1@5,7$OR1|302:PU2@3,5|203:LG1@5,3i2|10101:CY3@0,0=V|203:PI2@2,1*|"
        "3:RB1@5,1|3:OR2@4,0;"
        "b=CY@1,9|YE@2,9|PU@2,7|YE@1,6|RE@0,5?OR|PU@5,5|CY@2,3^|PI@4,3*|RB@4,2|LG@6,2|PI@1,1*|OR@2,0;"
        "d=BD@3,9(BL+YE+YE)|TU@3,3(RE+CY+OR);k=1:1@2,5;x=CY@0,3;s=8+9");
    const auto level = run.board->GetLevelModel();
    const BoardContext& board = run.board->GetBoardContext();
    // A fixed seed gives the same drags in each run, so the drag number in a failure message leads
    // back to the same situation.
    Random random(1);
    for (int drag = 0; drag < 300; ++drag) {
        const auto piece = random.Pick(level->Pieces());
        // Grips the first cell of the footprint, since the anchor needn't be covered by the piece,
        // for example after a joined part has left.
        run.Press(piece->Position() + piece->Footprint().front());
        for (int i = 0; i < 3; ++i)
            run.MoveTo({random.Float(-1, 7), random.Float(-1, 10)}, random.Int(1, 15));
        // The targets before this reach beyond the board, and the 1 to 15 frames range from a jump
        // to a slow pull. No time is played after the release, so the piece has to be at rest at
        // once.
        run.stage.Release();

        CellSet taken;
        for (const PieceView* view : run.board->ActivePieces()) {
            const auto& lying = view->GetModel();
            // A view may have no model. It then takes no cells.
            if (!lying) continue;
            for (const Cell local : lying->Footprint()) {
                const Cell cell = lying->Position() + local;
                // insert reports false if the cell is already there, which means that two pieces
                // overlap.
                ASSERT_TRUE(taken.insert(cell).second) << cell.x << ", " << cell.y << " in drag " << drag;
                ASSERT_TRUE(level->Grid().HasLayer(cell, GridLayer::Empty));
                ASSERT_FALSE(level->Grid().HasLayer(cell, GridLayer::NonPlayableTile));
            }
            const auto place = board.MiddleOf(lying->Position(), lying->Footprint());
            // The view has to agree with the model: it lies in the middle of its cells, with less
            // than a hundredth of a unit left to go.
            ASSERT_LT(glm::distance(place, view->Object().WorldPosition()), 0.01f);
        }
        // Balls are compared by the cell they are seen in. Only a ball under a crate may share its
        // cell with something that lies on the board.
        for (const BallView* ball : BallLayerController::Get().GetFieldBalls())
            ASSERT_TRUE(ball->IsCoveredByCrate() ||
                        !taken.contains(board.WorldToCell(glm::vec2(ball->Object().WorldPosition()))));
    }
}
