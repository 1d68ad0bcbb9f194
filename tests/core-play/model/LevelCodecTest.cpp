/*
 * Checks the text form of levels in both directions. A text with every kind of section is decoded
 * field by field and must encode back to itself; looser texts are judged by what they encode to,
 * which shows what the decoder tolerates, drops or reorders. Decoding into an existing level must
 * keep what the text doesn't mention. The decoder at the end wraps the codec and turns its
 * failures into a false result and one log line.
 */
#include "core-play/model/LevelCodec.h"

#include "engine/core/Log.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

std::vector<Cell> WallsOf(const LevelData& level) {
    std::vector<Cell> cells;
    for (const auto& wall : level.obstacles) cells.push_back(wall.position);
    return cells;
}

TEST(LevelCodec, ReadsEveryPartOfALevel) {
    // Bit y * width + x of the hex number e marks an open cell. On a board 4 wide FF0 sets bits 4
    // to 11, which are rows 1 and 2, so row 0 becomes walls.
    const std::string text =
        "v1;g=4,3;e=FF0;p=3:RE2@0,1*=H|1:BL1@3,2i2m3o#YE4$PI5;b=RE@1,2|RE@2,2^;d=TL@3,1(BL+RE?BL);"
        "k=3:1@0,2;x=BL@2,1;s=1+2";
    const LevelData level = LevelCodec::Decode(text);

    EXPECT_EQ(Cell(level.width, level.height), Cell(4, 3));
    EXPECT_THAT(level.emptyCells, ElementsAre(Cell(0, 1), Cell(1, 1), Cell(2, 1), Cell(3, 1), Cell(0, 2),
                                              Cell(1, 2), Cell(2, 2), Cell(3, 2)));
    EXPECT_THAT(WallsOf(level), ElementsAre(Cell(0, 0), Cell(1, 0), Cell(2, 0), Cell(3, 0)));

    ASSERT_EQ(level.pieces.size(), 2);
    const PieceConfig& first = level.pieces[0];
    // Ids aren't written in the text; they follow the order of the pieces, starting at 1. The
    // groups in s refer to them.
    EXPECT_EQ(first.id, 1);
    EXPECT_THAT(first.footprint, ElementsAre(Cell(0, 0), Cell(1, 0)));
    EXPECT_EQ(first.color, ElementColor::Red);
    EXPECT_EQ(first.ballsRequired, 2);
    EXPECT_EQ(first.position, Cell(0, 1));
    EXPECT_TRUE(first.hasStar);
    EXPECT_EQ(first.orientationConstraint, MovementConstraint::Horizontal);
    const PieceConfig& second = level.pieces[1];
    EXPECT_THAT((std::array{second.id, second.iceCount, second.mysteryCount}), ElementsAre(2, 2, 3));
    EXPECT_TRUE(second.isObstacle && second.innerLayerConfig.doesPieceHaveInnerLayer &&
                second.lockConfig.hasLock);
    EXPECT_EQ(second.innerLayerConfig.colorOfInnerLayerPiece, ElementColor::Yellow);
    EXPECT_EQ(second.innerLayerConfig.ballsRequiredForInnerLayer, 4);
    EXPECT_EQ(second.lockConfig.colorOfUnderLayerPiece, ElementColor::Pink);
    EXPECT_EQ(second.lockConfig.numberOfKeysRequired, 5);

    ASSERT_EQ(level.balls.size(), 2);
    EXPECT_EQ(level.balls[1].position, Cell(2, 2));
    EXPECT_TRUE(level.balls[1].hasHand && !level.balls[0].hasHand);

    ASSERT_EQ(level.dispensers.size(), 1);
    const DispenserConfig& dispenser = level.dispensers[0];
    EXPECT_EQ(dispenser.position, Cell(3, 1));
    EXPECT_EQ(dispenser.dispenserType, DispenserType::Tower);
    EXPECT_EQ(dispenser.facing, DispenserDirection::Left);
    ASSERT_EQ(dispenser.balls.size(), 2);
    EXPECT_EQ(dispenser.balls[0].color, ElementColor::Blue);
    // The colour after the question mark belongs to the key, so this is a red ball with a blue
    // key.
    EXPECT_TRUE(dispenser.balls[1].key.hasKey);
    EXPECT_EQ(dispenser.balls[1].key.keyColor, ElementColor::Blue);

    EXPECT_THAT(level.crates.at(0).structure, ElementsAre(Cell(0, 2), Cell(1, 2)));
    EXPECT_EQ(level.crates.at(0).ballsNeededToOpen, 1);
    EXPECT_EQ(level.coloredInGameObstacles.at(0).position, Cell(2, 1));
    EXPECT_EQ(level.coloredInGameObstacles.at(0).colorThatCanPassThrough, ElementColor::Blue);
    EXPECT_THAT(level.connectedPieces.at(0).connectedPiecesIds, ElementsAre(1, 2));

    // This holds only for a text in the encoder's own order and spelling.
    EXPECT_EQ(LevelCodec::Encode(level), text);
}

// Encoding the level again shows how its text was understood.
TEST(LevelCodec, ReadsHandwrittenAndOlderTexts) {
    struct Case {
        std::string_view text, meaning;
    };
    // For single values such as g and e the last one wins, while repeated lists add up. Bits
    // beyond the board are dropped, and so are group members that name no piece. Crate masks use
    // rows as wide as the board: with 9 columns, 402 sets bits 1 and 10, cells (1, 0) and (1, 1)
    // from (3, 0). Moved to the corner (4, 0), the same cells are bits 0 and 9, which is 201.
    constexpr Case Cases[] = {
        {"v1;g=3,2", "v1;g=3,2"},
        {" v1 ;\n g = 3, 2\u00A0; e=3f", "v1;g=3,2;e=3F"},
        {"v1;e=0003F;g=3,2", "v1;g=3,2;e=3F"},
        {"v1;g=9,9;e=1;g=2,2;e=8", "v1;g=2,2;e=8"},
        {"v1;g=1,1;e=3", "v1;g=1,1;e=1"},
        {"v1;g=2,1;p=1:RE1@0,0;p=1:BL1@1,0", "v1;g=2,1;p=1:RE1@0,0|1:BL1@1,0"},
        {"v1;g=1,1;b=RE0,0", "v1;g=1,1;b=RE@0,0"},
        {"v1;g=1,1;d=BX@0,0()|TD@1,0(RE^*)", "v1;g=1,1;d=BU@0,0()|TD@1,0(RE*^)"},
        {"v1;g=1,1;p=1:RE1@0,0=X!i2", "v1;g=1,1;p=1:RE1@0,0i2"},
        {"v1;g=2,1;p=1:RE1@0,0|1:RE1@1,0;s=1+2|5|x|-1+2", "v1;g=2,1;p=1:RE1@0,0|1:RE1@1,0;s=1+2|2"},
        {"v1;g=9,9;k=402:2@3,0", "v1;g=9,9;k=201:2@4,0"},
        {"v1;g=1,1;q=7;=3;p=;nonsense", "v1;g=1,1"},
    };
    for (const auto& [text, meaning] : Cases)
        EXPECT_EQ(LevelCodec::Encode(LevelCodec::Decode(text)), meaning) << text;

    // Bit 3 opens only (1, 1), and the other three cells become walls in row order.
    EXPECT_THAT(WallsOf(LevelCodec::Decode("v1;g=2,2;e=8")), ElementsAre(Cell(0, 0), Cell(1, 0), Cell(0, 1)));
}

TEST(LevelCodec, RefillsALevel) {
    LevelData level = LevelCodec::Decode("v1;g=2,1;b=RE@1,0");
    level.levelId = "seven";
    level.duration = 60;
    // The text has no g, so the size stays 2 by 1. Its ball replaces the old one instead of
    // joining it.
    LevelCodec::DecodeInto("v1;e=1;b=BL@0,0", level);
    EXPECT_EQ(LevelCodec::Encode(level), "v1;g=2,1;e=1;b=BL@0,0");
    EXPECT_EQ(level.levelId, "seven");
    EXPECT_EQ(level.duration, 60);

    // A size that no text could have produced must still encode: no cell fits such a board, so e
    // is 0.
    level.height = -9;
    EXPECT_EQ(LevelCodec::Encode(level), "v1;g=2,-9;e=0;b=BL@0,0");
}

TEST(LevelCodec, RejectsInvalidTextsWithOneLogLine) {
    int lines = 0;
    std::string last;
    const Subscription listening = Log::OnLine().Subscribe([&](Log::Level, std::string_view line) {
        ++lines;
        last = line;
    });
    LevelCodecLevelDataDecoder decoder;
    // The entry with 17 hex digits needs 65 bits, one more than a 64-bit mask holds. The piece at
    // 2000000000 would fit a 32-bit integer and is refused all the same. Keep the entry e=G last,
    // because the message checked after the loop is the one it leaves behind.
    for (const std::string_view text : {
             "v1;g=3",
             "v1;g=3,x",
             "v1;g=99999999999,1",
             "v1;g=100000,100000;e=1",  // more cells than any memory holds
             "v1;g=1000001,1",
             "v1;g=1,1;p=1:RE1@2000000000,0",
             "v1;g=1,1;p=1:XX1@0,0",
             "v1;g=1,1;p=1:RE1@0,0i",
             "v1;g=1,1;p=1:RE1",
             "v1;g=1,1;p=1:R",
             "v1;g=1,1;p=10000000000000000:RE1@0,0",
             "v1;g=1,1;p=1:RE1@0,0|",
             "v1;g=1,1;d=B",
             "v1;g=1,1;d=BU@0,0",
             "v1;g=1,1;d=BU@0,0(RE",
             "v1;g=1,1;b=RE@0,0?",
             "v1;g=1,1;x=BL",
             "v1;g=1,1;e=G",
         }) {
        lines = 0;
        EXPECT_FALSE(decoder.TryDecode(text)) << text;
        EXPECT_EQ(lines, 1) << text;
    }
    EXPECT_EQ(last, "[LevelCodecLevelDataDecoder] Failed to decode LiveOps level: Invalid hex char: 'G'");

    // Texts that don't claim to be levels aren't logged.
    lines = 0;
    // The decoder wants v1 at the very start, although the codec itself skips a leading space.
    for (const std::string_view text : {"", "v2;g=1,1", " v1;g=1,1"}) EXPECT_FALSE(decoder.TryDecode(text));
    EXPECT_EQ(lines, 0);
    EXPECT_TRUE(decoder.TryDecode("v1;g=1,1"));
}

}  // namespace
