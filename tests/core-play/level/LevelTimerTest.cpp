/*
 * Plays short stories against a level with a time limit and compares the order of what happens.
 * Each story drives a fresh level through drags, waits and direct controller calls, while event
 * listeners and a command subscription append words to one string. Events and move outcomes thus
 * share one sequence, and a missing, repeated or misplaced word fails the story.
 */
#include "core-play/BoardRun.h"
#include "core-play/level/GameplayConfigService.h"
#include "liveops/levels/MoveCommand.h"

#include <gtest/gtest.h>

namespace {

// A level of ten seconds in which a red piece needs the two balls at the far end.
class TimedLevel : EventListener {
public:
    TimedLevel() {
        Scenes::Get().Services().Get<GameplayConfigService>().SetLevelTimerModeFromRemote(true);
        LevelData level = LevelCodec::Decode("v1;g=5,1;e=1F;p=1:RE2@0,0;b=RE@3,0|RE@4,0");
        level.duration = 10;
        Note(Game().OnLevelTimerStarted, "started");
        Note(Game().OnLevelTimerExpired, "lost");
        Note(Game().OnLevelCompleted, "won");
        Game().LoadLevel(std::move(level));
        _moves = Router::Get().Subscribe<MoveCommand>([this](const MoveCommand& move) {
            // Ordinary moves have no outcome and would only clutter the expected words.
            if (move.outcome != MoveOutcome::None) log += fmt::format("{} ", EnumName(move.outcome));
        });
    }

    GameController& Game() const { return *run.controller; }

    // One cell to the right and back.
    void Move() { run.Drag({{0, 0}, {1, 0}, {0, 0}}); }
    void Win() { run.Drag({{0, 0}, {4, 0}}); }
    void Wait(double seconds) { run.stage.Run(seconds); }

    BoardRun run;
    std::string log;

private:
    void Note(Event<>& event, const char* what) {
        Listen(event, [this, what] { log += fmt::format("{} ", what); });
    }

    // Declared last, so it is destroyed before the log its handler writes to.
    Subscription _moves;
};

struct Story {
    const char* name;
    void (*play)(TimedLevel&);
    // The expected words in order, each followed by a space, the last one included.
    const char* events;
};

// GoogleTest finds this function by its name and prints the story's name instead of its raw bytes.
void PrintTo(const Story& story, std::ostream* out) {
    *out << story.name;
}

class Countdown : public testing::TestWithParam<Story> {};

const Story Stories[] = {
    {"WaitsForTheFirstDrag",
     [](TimedLevel& level) {
         // Twice the limit passes without a drag and costs nothing. Of the two moves that follow,
         // only the first raises the start event.
         level.Wait(20);
         EXPECT_EQ(level.Game().LevelTimerRemainingSeconds(), 10);
         level.Move();
         level.Move();
         EXPECT_LT(level.Game().LevelTimerRemainingSeconds(), 10);
     },
     "started "},
    {"TakesThePieceFromTheHand",
     [](TimedLevel& level) {
         level.run.Press({0, 0});
         level.run.MoveTo({1, 0});
         level.Wait(11);
         EXPECT_EQ(level.Game().LevelTimerRemainingSeconds(), 0);
         // The pointer is still down when time runs out. Neither this pull over both balls nor a
         // new drag may win any more.
         level.run.MoveTo({4, 0});
         level.run.stage.Release();
         level.Win();
         level.Wait(3);
     },
     "started Lose lost "},
    {"StandsStillWhileTheLastBallsFall",
     [](TimedLevel& level) {
         level.Move();
         // Half a second is left, and three more pass after the winning drag, so a clock that kept
         // running would add a loss.
         level.Wait(level.Game().LevelTimerRemainingSeconds() - 0.5);
         level.Win();
         level.Wait(3);
     },
     "started Win won "},
    {"AWinCanComeLate",
     [](TimedLevel& level) {
         level.Move();
         level.Wait(11);
         level.Game().RaiseLevelCompletedForDebug();
         level.Wait(0.1);
     },
     "started Lose lost Win won "},
    {"MoreTimeBringsThePlayerBack",
     [](TimedLevel& level) {
         // A bonus before the loss doesn't count: with 15 seconds the wait of 11 would not lose.
         level.Game().ApplyReviveBonusSeconds(5);
         level.Move();
         level.Wait(11);
         level.Game().ApplyReviveBonusSeconds(5);
         EXPECT_EQ(level.Game().LevelTimerRemainingSeconds(), 5);
         level.Wait(0.5);  // the popup of the lost level closes
         level.Win();
         level.Wait(3);
     },
     "started Lose lost Win won "},
    {"NoTimeIsLostAgain",
     [](TimedLevel& level) {
         level.Move();
         level.Wait(11);
         // A revive without seconds reports the loss a second time.
         level.Game().ApplyReviveBonusSeconds(0);
         level.Wait(0.1);
     },
     "started Lose lost Lose lost "},
    {"EndsWithTheLevel",
     [](TimedLevel& level) {
         level.Move();
         level.Game().ResetLevel();
         EXPECT_FALSE(level.Game().IsLevelTimerArmed()) << "the level that follows has no limit";
         level.Wait(20);
     },
     "started "},
};

}  // namespace

TEST_P(Countdown, RaisesItsEvents) {
    TimedLevel level;
    GetParam().play(level);
    EXPECT_EQ(level.log, GetParam().events);
}

INSTANTIATE_TEST_SUITE_P(, Countdown, testing::ValuesIn(Stories),
                         [](const auto& story) { return story.param.name; });
