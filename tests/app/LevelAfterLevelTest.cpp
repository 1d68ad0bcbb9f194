/*
 * Plays real levels by following computed solutions with simulated fingers. WinLevel is the common
 * step: it solves the current level, drags the pieces and expects the next number. The first tests
 * look at a fresh install, its events, an interrupted drag and the change of boards behind the win
 * screen; the last one goes through all levels of the archive in eight parts.
 */
#include "SharedCode/Configs/GameConfigArchive.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/SolverFingers.h"
#include "engine/device/Resources.h"
#include "liveops/levels/LevelProgressionService.h"
#include "outside/SentEvents.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Wins the level on the board and waits for the next one.
void WinLevel(BoardRun& run) {
    const int number = run.controller->DisplayLevelNumber();
    const auto level = run.controller->CurrentLevel();
    ASSERT_TRUE(level);
    // Solves the level as it begins, so no piece may have been moved on the board before.
    const auto solution = Solve(*level, EnoughStates);
    ASSERT_TRUE(solution);
    run.WaitForBoard();
    for (const Drag& drag : solution->drags) ASSERT_TRUE(Follow(run, drag));
    EXPECT_TRUE(run.GoOnAfterWin()) << "the rules win this level, but fingers don't";
    EXPECT_EQ(run.controller->DisplayLevelNumber(), number + 1);
}

// The gameplay events, each with its level number.
std::vector<std::string> EventsOfPlay(const BoardRun& run) {
    std::vector<std::string> told;
    for (const std::string& event : SentEvents(run.stage.DataFolder())) {
        const std::string name = event.substr(0, event.find(' '));
        if (name == "lo_install") told.push_back(name);
        if (!name.starts_with("level_") && !name.starts_with("lo_game_")) continue;
        const JsonValue parameters = Json::Parse(event.substr(name.size() + 1)).Value();
        // The events don't agree on the name of this parameter.
        const char* number = parameters.contains("level") ? "level" : "level_number";
        told.push_back(fmt::format("{} {}", name, parameters[number].get<int>()));
        // Gives texts such as "lo_game_end 1 win".
        if (parameters.contains("result")) told.back() += " " + parameters["result"].get<std::string>();
    }
    return told;
}

}  // namespace

TEST(FirstLevels, AFreshInstallPlaysThreeLevelsAndComesBackToTheFourth) {
    BoardRun run;
    for (int number = 1; number <= 2; ++number) ASSERT_NO_FATAL_FAILURE(WinLevel(run));

    // Restarts the level while a finger holds a piece.
    const auto piece = run.board->GetLevelModel()->Pieces().front();
    // A position plus a cell of the footprint is a cell that the piece covers, so the finger
    // surely holds it.
    run.Press(glm::vec2(piece->Position() + piece->Footprint().front()));
    run.controller->ResetLevel();
    run.stage.Release();
    ASSERT_NO_FATAL_FAILURE(WinLevel(run));

    // In level 3, lo_game_start follows the restart: holding the piece didn't send it.
    EXPECT_THAT(EventsOfPlay(run),
                ElementsAre("lo_install", "level_started 1", "lo_game_start 1", "level_finished 1",
                            "lo_game_end 1 win", "level_started 2", "lo_game_start 2", "level_finished 2",
                            "lo_game_end 2 win", "level_started 3", "level_restarted 3", "lo_game_start 3",
                            "level_finished 3", "lo_game_end 3 win", "level_started 4"));

    // The game ends while a piece is dragged and a ball flies into it.
    const std::string fourth = run.controller->CurrentLevelId();
    const Drag drag = Solve(*run.controller->CurrentLevel(), EnoughStates)->drags.front();
    const auto& held = *run.Piece(drag.pieceId);
    // The finger keeps this offset to the piece. With a grip of (1,0), a piece at (2,3) is touched
    // at (3,3).
    const glm::vec2 grip(held.Footprint().front());
    run.Press(grip + glm::vec2(held.Position()));
    const auto isSwallowing = [&] {
        return std::ranges::any_of(run.board->ActivePieces(), &PieceView::HasPendingBallAnimations);
    };
    // Stops moving as soon as a ball is on its way, so that the restart comes in the middle of the
    // flight.
    for (const Cell at : drag.path)
        if (!isSwallowing()) run.MoveTo(grip + glm::vec2(at), 5);
    // Without a flying ball, the restart would prove nothing about this case.
    ASSERT_TRUE(isSwallowing());
    run.Restart();
    EXPECT_EQ(run.controller->DisplayLevelNumber(), 4);
    EXPECT_EQ(run.controller->CurrentLevelId(), fourth);
}

// The finished board must not show through the win screen as it fades out.
TEST(FirstLevels, TheWinScreenFadesStraightToTheNextLevel) {
    BoardRun run;
    run.controller->RaiseLevelCompletedForDebug();
    ASSERT_TRUE(run.WaitFor("win"));
    run.stage.Run(0.5);
    const auto won = run.board->GetLevelModel();
    run.TapText("win.next");
    ASSERT_TRUE(run.stage.RunUntil([&] { return !run.IsOpen("win"); }));
    EXPECT_NE(run.board->GetLevelModel(), won);
}

// The levels are split between several players, which run in parallel. The last one sees them start over.
class LevelAfterLevel : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Player, LevelAfterLevel, testing::Range(0, 8));

TEST_P(LevelAfterLevel, FingersWinEveryLevel) {
    const auto archive = GameConfigArchive::Load(Resources::ProgramFolder() / "content/GameConfig.bin");
    const int levels = int(archive.LoadServer()->levels.Size());
    // The parts meet without gaps or overlaps. Of 100 levels, player 0 gets 1 to 12, player 1 gets
    // 13 to 25 and player 7 gets 88 to 100.
    const int first = levels * GetParam() / 8 + 1, last = levels * (GetParam() + 1) / 8;
    BoardRun run;
    run.Get<ILevelProgressionServiceDebug>().SetCurrentLevelNumber(first);
    ASSERT_TRUE(run.stage.RunUntil([&] { return run.controller->CurrentLevel().has_value(); }));
    run.controller->LoadNext();
    for (int number = first; number <= last; ++number) {
        SCOPED_TRACE(run.controller->CurrentLevelId());
        ASSERT_NO_FATAL_FAILURE(WinLevel(run));
        // Failed expectations in WinLevel aren't fatal and pass the line above. Going on from a
        // level that wasn't won would only repeat the failure.
        if (HasFailure()) return;
    }
}
