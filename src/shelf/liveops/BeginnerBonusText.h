/*
 * Formats a bonus state as one line, in which the kind decides which fields appear.
 */
#pragma once

#include "retention/bonus/BeginnerBonusService.h"

// For logs: "Failed { FailedRewardId = box, ProgressNormalized = 0.7 }".
inline std::string TextOf(const BeginnerBonusState& state) {
    const std::string& reward = state.reward.ToString();
    // Fractions are dropped before the split: 3725.9 seconds become 3725 and print as 01:02:05.
    // Hours aren't wrapped into days, so 90000 seconds print as 25:00:00.
    const auto seconds = std::chrono::floor<std::chrono::seconds>(state.remaining).count();
    switch (state.kind) {
        case BeginnerBonusState::Off:
            return "Disable { }";
        case BeginnerBonusState::Running:
            // Doubled braces are how fmt prints a single literal brace.
            return fmt::format(
                "Running {{ ProgressNormalized = {}, RewardId = {}, RemainingTime = {:02}:{:02}:{:02} }}",
                state.progress, reward, seconds / 3600, seconds / 60 % 60, seconds % 60);
        case BeginnerBonusState::RewardReady:
            return fmt::format("RewardReady {{ RewardId = {} }}", reward);
        case BeginnerBonusState::Failed:
            return fmt::format("Failed {{ FailedRewardId = {}, ProgressNormalized = {} }}", reward,
                               state.progress);
    }
}
