#include "board-views/pieces/PieceView.h"
#include "core-play/BoardRun.h"
#include "engine/device/Input.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// Writes down what a drag does, one line for each event.
class Journal {
public:
    explicit Journal(BoardRun& run) {
        GameController& game = *run.controller;
        Note(game.OnPieceDragBegan, [](PieceView& view) { return fmt::format("{} held", view.Id()); });
        Note(game.OnPieceDragEnded, [](PieceView&) { return "let go"; });
        Note(game.OnLevelCompleted, [] { return "won"; });
        Note(run.board->GetLevelModel()->OnPieceRemoved,
             [](const auto& piece) { return fmt::format("{} full", piece->Id()); });
        for (const auto& piece : run.board->GetLevelModel()->Pieces()) {
            const int id = piece->Id();
            Note(piece->OnPositionChanged,
                 [id](Cell, Cell to) { return fmt::format("{} at {},{}", id, to.x, to.y); });
            Note(piece->OnSegmentProgressChanged,
                 [id](const PieceSegmentData&) { return fmt::format("{} swallows", id); });
            Note(piece->OnNextLayerPromoted,
                 [id](const PieceSegmentData&) { return fmt::format("{} shows its outer layer", id); });
            Note(piece->OnSegmentRemoved, [id](int) { return fmt::format("{} loses a part", id); });
            Note(piece->OnLockStateChanged, [id] { return fmt::format("{} unlocked", id); });
            Note(piece->OnCrateOpened, [] { return "crate opened"; });
            Note(piece->OnMysteryStateChanged, [id] { return fmt::format("{} revealed", id); });
        }
    }

    std::vector<std::string> Take() { return std::exchange(_lines, {}); }

private:
    template <class... Args, class Tell>
    void Note(Event<Args...>& event, Tell tell) {
        _subscriptions.push_back(
            event.Subscribe([this, tell](Args... args) { _lines.emplace_back(tell(args...)); }));
    }

    std::vector<std::string> _lines;
    std::vector<Subscription> _subscriptions;
};

}  // namespace

TEST(Drag, TellsItsWholeStory) {
    struct Script {
        const char* name;
        const char* level;
        std::vector<std::vector<glm::vec2>> drags;
        std::vector<std::string> events;
    };
    const Script scripts[] = {
        {"full in the hand",
         "v1;g=4,2;e=FF;p=1:RE2@0,0;b=RE@1,0|RE@2,0",
         {{{0, 0}, {3, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "1 swallows", "1 full", "let go", "won"}},
        {"full before it moves",
         "v1;g=4,1;e=F;p=3:RE1@0,0;b=RE@1,0",
         {{{0, 0}, {2, 0}}},
         {"1 swallows", "1 full", "1 held", "let go", "won"}},
        // A red ball stops the piece until the blue one is in.
        {"inner layer",
         "v1;g=3,2;e=3F;p=1:RE1@1,1#BL1;b=BL@0,1|RE@2,1",
         {{{1, 1}, {2, 1}, {0, 1}, {2, 1}}},
         {"1 held", "1 at 0,1", "1 swallows", "1 shows its outer layer", "1 at 1,1", "1 at 2,1", "1 swallows",
          "1 full", "let go", "won"}},
        {"two parts",
         "v1;g=5,2;e=3FF;p=1:BL1@0,0|1:RE2@0,1;s=1+2;b=BL@1,0|RE@1,1|RE@2,1",
         {{{0, 0}, {3, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 loses a part", "1 swallows", "1 at 2,0", "1 swallows",
          "1 full", "let go", "won"}},
        // The second ball comes when the piece has long been let go.
        {"dispenser",
         "v1;g=4,1;e=7;p=1:RE2@0,0;d=BL@3,0(RE+RE)",
         {{{0, 0}, {2, 0}}},
         {"1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "let go", "1 swallows", "1 full", "won"}},
        {"mystery",
         "v1;g=4,2;e=FF;p=1:RE1@0,0|1:BL1@0,1m1;b=RE@1,0|BL@1,1",
         {{{0, 1}, {3, 1}}, {{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}},
         {"2 held", "let go", "1 held", "1 at 1,0", "1 swallows", "2 revealed", "1 full", "let go", "2 held",
          "2 at 1,1", "2 swallows", "2 full", "let go", "won"}},
        // What the balls carry flies to its target first. The blue ball lay below the crate.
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
        {"what can't be dragged",
         "v1;g=4,1;e=F;p=1:RE1@0,0i1|1:RE1@1,0$BL1|1:RE1@3,0o;k=1:1@2,0",
         {{{0, 0}, {1, 0}}, {{1, 0}, {0, 0}}, {{2, 0}, {3, 0}}, {{3, 0}, {2, 0}}},
         {"3 held", "let go"}},
    };
    for (const Script& script : scripts) {
        SCOPED_TRACE(script.name);
        BoardRun run(script.level);
        Journal journal(run);
        for (const auto& way : script.drags) {
            run.Drag(way);
            run.stage.Run(2);
        }
        EXPECT_EQ(journal.Take(), script.events);
    }
}

// Press, a flick over three cells and the release arrive within two frames.
TEST(Drag, QuickReleaseLosesNothingOnTheWay) {
    BoardRun run("v1;g=5,1;e=1F;p=1:RE3@0,0;b=RE@1,0|RE@2,0");
    Journal journal(run);
    Input::Get().Press(0, run.ScreenPosition({0, 0}));
    Input::Get().Move(0, run.ScreenPosition({1, 0}));
    Input::Get().Release(0, run.ScreenPosition({3, 0}));
    run.stage.Run(0.1);
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 1,0", "1 swallows", "1 at 2,0", "1 swallows",
                                            "1 at 3,0", "let go"));
}

TEST(Drag, LevelIsWonWhileAnObstacleIsInTheHand) {
    BoardRun run("v1;g=5,2;e=F7;p=1:RE2@1,0|1:BL1@0,1o;d=BL@3,0(RE+RE)");
    Journal journal(run);
    run.Drag({{1, 0}, {2, 0}});
    run.Press({0, 1});
    run.stage.Run(3);
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 swallows", "1 at 2,0", "let go", "2 held",
                                            "1 swallows", "1 full", "let go", "won"));
}

TEST(Drag, BelongsToItsFinger) {
    BoardRun run("v1;g=5,2;e=3FF;p=1:RE1@0,0|1:BL1@0,1");
    Journal journal(run);
    run.Press({0, 0});
    run.stage.Press(run.ScreenPosition({0, 1}), 1);
    run.stage.Move(run.ScreenPosition({3, 1}), 1);
    run.stage.Release(1);
    run.MoveTo({1, 0});
    run.stage.Release();
    EXPECT_THAT(journal.Take(), ElementsAre("1 held", "1 at 1,0", "let go"));
}
