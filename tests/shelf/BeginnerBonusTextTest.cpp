/*
 * Checks that the text of a beginner bonus lists just the fields that matter in its state.
 */
#include "shelf/liveops/BeginnerBonusText.h"

#include <gtest/gtest.h>

TEST(BeginnerBonusText, NamesTheFieldsOfItsKind) {
    const RewardId box("box");
    EXPECT_EQ(TextOf({}), "Disable { }");
    // Hours don't roll over into days: 25 h and 90 s read 25:01:30.
    EXPECT_EQ(TextOf({BeginnerBonusState::Running, 0.2f, box, 25h + 90s}),
              "Running { ProgressNormalized = 0.2, RewardId = box, RemainingTime = 25:01:30 }");
    EXPECT_EQ(TextOf({BeginnerBonusState::RewardReady, 1, box}), "RewardReady { RewardId = box }");
    EXPECT_EQ(TextOf({BeginnerBonusState::Failed, 0.7f, box}),
              "Failed { FailedRewardId = box, ProgressNormalized = 0.7 }");
}
