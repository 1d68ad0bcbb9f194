/*
 * Checks which balls a piece with two layers takes: red is refused until the blue layer is filled,
 * and again once the red one is full.
 */
#include "shelf/levels/FeedBall.h"

#include "core-play/model/LevelCodec.h"

#include <gtest/gtest.h>

TEST(FeedBall, GoesToTheFirstSegmentThatTakesItsColour) {
    using enum ElementColor;
    const auto pieceOf = [](const char* text) { return PieceModel(LevelCodec::Decode(text).pieces.at(0)); };
    PieceModel layered = pieceOf("v1;g=2,1;p=1:RE1@0,0#BL1");
    EXPECT_FALSE(FeedBall(layered, Red)) << "the other layer comes first";
    EXPECT_TRUE(FeedBall(layered, Blue));
    EXPECT_TRUE(FeedBall(layered, Red));
    EXPECT_FALSE(FeedBall(layered, Red)) << "it is full";
}
