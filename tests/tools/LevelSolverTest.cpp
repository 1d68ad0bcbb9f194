/*
 * Checks the level tools on boards written as text. ReadDrawing turns a drawing into level data,
 * which is then encoded, solved or searched for faults. Solutions are also played back, so the
 * solver is not its own judge.
 */
#include "core-play/model/LevelCodec.h"
#include "tools/level-check/LevelDrawing.h"
#include "tools/level-check/LevelFaults.h"
#include "tools/level-check/Solver.h"

#include <gmock/gmock.h>

// A board with every kind of element.
constexpr std::string_view Everything = R"(
(b) .   r*  b?o .   #
Y   Y   .   k^  X/r X
Y   K   K   .   X   X
>1  .   B   N   .   <2
.   .   B   N   O   +3

Y 3 first=2b ice=1
K 2 star vertical
B 1 lock=1o mystery=2
N 2 joined=B
O 0 obstacle horizontal
X 2
1 r b*
2 y y?c
3 b b^
)";

TEST(LevelDrawing, CoversAllElementsOfALevel) {
    const LevelData level = ReadDrawing(Everything);
    const std::string text = LevelCodec::Encode(level);
    EXPECT_EQ(text,
              "v1;g=6,5;e=1FFFFFFF;"
              "p=301:YE3@0,2i1#BL2|3:PI2@1,2*=V|101:BL1@2,0m2$OR1|101:RB2@3,0|1:OR0@4,0=Ho;"
              "b=PI@3,3^|RE@4,3|RE@2,4*|BL@3,4?OR;"
              "d=BR@0,1(RE+BL*)|BL@5,1(YE+YE?CY)|TU@5,0(BL+BL^);k=303:2@4,2;x=BL@0,4;s=3+4");
    // The way back through a drawing must lose nothing that the encoded text holds.
    EXPECT_EQ(LevelCodec::Encode(ReadDrawing(DrawLevel(LevelCodec::Decode(text)))), text);
}

TEST(LevelSolver, TellsWhichLevelsCanBeWon) {
    struct Case {
        const char* about;
        const char* drawing;
        int drags;  // the fewest; 0: it can't be won
        std::string wayToLose;
    };
    // In the third case the corridor to the far ball is one cell high, so the big piece can't
    // enter it. If R2 takes the near ball, nobody can fetch the far one.
    const Case cases[] = {
        {"red has to open the way for blue", R"(
            .  .  b
            .  #  r
            B  #  R

            B 1
            R 1)",
         2, ""},
        {"the door is too narrow", R"(
            B  B  #  .
            B  B  .  b

            B 1)",
         0, ""},
        {"giving the near ball to the small piece loses", R"(
            R  R  .  r  #  #
            R  R  .  .  .  r
            #  #  R2 .  #  #

            R 1
            R2 1)",
         2, "the first drag can lose it"},
        {"a magnet can give the ball of one lane to the piece in the other", R"(
            R  R  .  r
            r  .  R2 R2

            R 1 horizontal
            R2 1 horizontal)",
         2, "one magnet or hook at its beginning can lose it"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.about);
        const LevelData level = ReadDrawing(each.drawing);
        const auto solution = Solve(level);
        // No solution counts as 0 drags.
        EXPECT_EQ(solution ? static_cast<int>(solution->drags.size()) : 0, each.drags);
        EXPECT_EQ(FindWayToLose(level), each.wayToLose);
        if (solution) EXPECT_EQ(PlayBack(level, solution->drags), "");
    }
}

// Piece 2 is two cells wide and one high and takes one yellow ball first. In the first board the
// yellow balls lie diagonally, so it can't cover both. In the second they lie side by side: it can
// cover both but takes just one, and the other stays hidden.
TEST(LevelFaults, PiecesThatChangeColourMayNotHideBalls) {
    constexpr std::string_view Board = R"(
        Y  Y  .  .  .
        .  .  .  .  .
        .  y  {}  .  .
        .  .  {}  .  .
        R  R  .  .  r
        .  .  .  .  .

        Y 1
        R 1 first=1y)";
    EXPECT_THAT(FindLevelFaults(ReadDrawing(fmt::format(Board, '.', 'y'))), testing::IsEmpty());
    EXPECT_THAT(FindLevelFaults(ReadDrawing(fmt::format(Board, 'y', '.'))),
                testing::ElementsAre("piece 2 can hide balls that it doesn't take"));
}
