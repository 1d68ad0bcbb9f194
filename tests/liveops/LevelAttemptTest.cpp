/*
 * Publishes move commands to a running game and compares the lo_game_ events it sends with the
 * expected texts. A move count that falls below the last one means that the level was begun anew,
 * which abandons the open attempt and starts the next. The game is also closed, paused and
 * reopened on the same folder, to check that an open attempt and the number of attempts are kept.
 */
#include "framework/app/ApplicationLifecycle.h"
#include "liveops/LiveOpsRun.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/levels/LevelAttemptState.h"
#include "outside/SentEvents.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class LevelAttemptTest : public LiveOpsTest {
protected:
    LevelAttemptTest() { StoreGameConfig(folder, {}, {}, {}); }

    void StartGame() {
        // Closes the running game, if there is one, and opens another on the same folder, as a
        // restart would.
        game.reset();
        game.emplace(folder);
    }
    void Move(int count, MoveOutcome outcome = MoveOutcome::None) {
        Router::Get().Publish(MoveCommand{.levelId = level, .moveCount = count, .outcome = outcome});
    }
    // The new events about attempts.
    std::vector<std::string> NewEvents() {
        std::vector<std::string> told = events.Take();
        std::erase_if(told, [](const std::string& event) { return !event.starts_with("lo_game_"); });
        return told;
    }

    std::optional<LiveOpsRun> game;
    std::string level = "l1";
    NewlySentEvents events{folder.Path()};
};

// The doubled braces stand for single ones in a format string. The expected replay is True from
// the second attempt on.
std::string Start(std::string_view level, int attempt, int number) {
    return fmt::format(
        R"(lo_game_start {{"game_mode":"level_progression","level_id":"{}","attempt":{},"replay":"{}","level_number":{}}})",
        level, attempt, attempt > 1 ? "True" : "False", number);
}
std::string End(std::string_view level, int attempt, int number, std::string_view result, int moves) {
    return fmt::format(
        R"(lo_game_end {{"game_mode":"level_progression","level_id":"{}","attempt":{},"replay":"{}","level_number":{},"result":"{}","moves":{}}})",
        level, attempt, attempt > 1 ? "True" : "False", number, result, moves);
}

}  // namespace

TEST_F(LevelAttemptTest, EveryAttemptIsReportedFromItsFirstMoveToItsEnd) {
    StartGame();
    Move(1);
    EXPECT_THAT(NewEvents(), ElementsAre(Start("l1", 1, 1)));
    Move(2);
    // An outcome may come with the count of the last move. 2 after 2 isn't a new attempt, so the
    // end reports 2 moves.
    Move(2, MoveOutcome::Lose);
    EXPECT_THAT(NewEvents(), ElementsAre(End("l1", 1, 1, "lose", 2)));

    Move(1);
    Move(2);
    Move(3);
    // The count falls from 3 to 1, so attempt 2 ends with the 3 moves it had reached and attempt 3
    // begins.
    Move(1);
    EXPECT_THAT(NewEvents(),
                ElementsAre(Start("l1", 2, 1), End("l1", 2, 1, "abandoned", 3), Start("l1", 3, 1)))
        << "begun anew in the middle";

    Move(2);
    // Attempt 3 is open with 2 moves when the game closes. Its end can only be reported with the
    // right number if both were stored.
    StartGame();
    Move(1);
    EXPECT_THAT(NewEvents(), ElementsAre(End("l1", 3, 1, "abandoned", 2), Start("l1", 4, 1)))
        << "the game was closed in the middle";
    Move(1, MoveOutcome::Win);
    EXPECT_THAT(NewEvents(), ElementsAre(End("l1", 4, 1, "win", 1)));

    game->scope->Get<ILevelProgressionService>().SetLevelCompleted();
    level = "l2";
    Move(1);
    EXPECT_THAT(NewEvents(), ElementsAre(Start("l2", 1, 2)));
    Move(1, MoveOutcome::Win);
    // Called to discard the events of this win, so that the next check begins with l3.
    NewEvents();

    game->scope->Get<ILevelProgressionService>().SetLevelCompleted();
    level = "l3";
    // No move came before the win, so this one command has to give both the start and the end.
    Move(0, MoveOutcome::Win);
    EXPECT_THAT(NewEvents(), ElementsAre(Start("l3", 1, 3), End("l3", 1, 3, "win", 0)))
        << "won by boosters alone";

    game->scope->Get<ILevelProgressionService>().SetLevelCompleted();
    level = "l4";
    Move(1);
    // 0 is below the 1 move already counted, so attempt 1 is abandoned, and attempt 2 starts and
    // is won with the same command.
    Move(0, MoveOutcome::Win);
    EXPECT_THAT(NewEvents(), ElementsAre(Start("l4", 1, 4), End("l4", 1, 4, "abandoned", 1),
                                         Start("l4", 2, 4), End("l4", 2, 4, "win", 0)))
        << "begun anew, then won by boosters alone";
}

TEST_F(LevelAttemptTest, ADamagedCountStaysAtItsLimit) {
    // The attempt is the largest int, and one more would overflow. It is written before the game
    // starts, so that the game loads it.
    folder.Write("LevelProgression/attempt_state.json",
                 R"({"level_progression":{"level_number":1,"attempt":2147483647}})");
    StartGame();
    Move(1);
    EXPECT_THAT(NewEvents(), ElementsAre(Start("l1", 2147483647, 1)));
}

// The system may end the game in the background without a notice.
TEST_F(LevelAttemptTest, AnAttemptSurvivesAKill) {
    StartGame();
    // Looks at the stored state rather than at the service, as only this would be left after a
    // kill.
    const auto stored = [this] {
        return Json::Deserialize<LevelAttemptState>(folder.Read("LevelProgression/attempt_state.json"))
            .Value();
    };
    Move(1);
    EXPECT_TRUE(stored().levelProgression.isOpen);
    Move(2);
    Move(3);
    EXPECT_EQ(stored().levelProgression.moves, 1) << "not worth a write for each move";
    // The pause is the last notice the game can count on, so the moves held in memory are stored
    // here.
    game->scope->Get<ApplicationLifecycle>().SetPaused(true);
    EXPECT_EQ(stored().levelProgression.moves, 3);
}

TEST_F(LevelAttemptTest, JourneysCountTheirOwnAttempts) {
    StartGame();
    Move(1);
    // Comes in the middle of the first attempt at l1, which stays open and ends below with its 2
    // moves. The journey has an attempt 1 of its own, and its event carries a journey id in place
    // of the level number.
    Router::Get().Publish(MoveCommand{.levelId = "j1", .mode = GameMode::Journey, .moveCount = 1});
    Move(2, MoveOutcome::Win);
    EXPECT_THAT(
        NewEvents(),
        ElementsAre(
            Start("l1", 1, 1),
            R"(lo_game_start {"game_mode":"journey","level_id":"j1","attempt":1,"replay":"False","journey_id":""})",
            End("l1", 1, 1, "win", 2)));
}
