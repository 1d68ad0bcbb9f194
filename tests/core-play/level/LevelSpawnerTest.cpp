/*
 * Spawns a level through a second spawner, a sibling of the running board, with the dispense gate
 * switched off.
 */
#include "core-play/BoardRun.h"

#include <gtest/gtest.h>

TEST(LevelSpawner, ShowsWaitingBallsAndDoesWithoutAGate) {
    BoardRun run;
    const Template spawner = {
        "Board", [](SceneObject& root) {
            root.Add<LevelSpawner>(
                {.spawnFromDispensers = true, .useDispenseGate = false, .isPlayed = false});
        }};
    auto& board = Instantiate<LevelSpawner>(spawner, *run.board->Object().Parent());
    LevelData level = LevelCodec::Decode("v1;g=4,1;e=7;p=1:RE1@0,0;d=BL@3,0(RE+BL)");
    // The second ball, the blue one, gets a cell of its own, from which the object name
    // Ball_1_0_Blue follows.
    level.dispensers[0].balls[1].position = {1, 0};
    board.SpawnFromLevel(level, BoardContext(4, 1));
    EXPECT_TRUE(board.Object().FindChild("Balls/Ball_1_0_Blue"));
    EXPECT_FALSE(board.GetLevelModel()->DispenseGate());
}
