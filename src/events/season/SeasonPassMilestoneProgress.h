#pragma once

#include "events/season/SeasonEventConfig.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

class RewardHandler;
class RewardService;

// The tiers opened by a won level, for the screen that presents the reward.
struct SeasonMilestoneRewardFxModel {
    std::uint32_t newClaimsMask = 0;  // one bit a tier
    RewardId primaryRewardId;         // of the highest new tier

    bool ShouldPlayFullscreen() const { return newClaimsMask != 0 && primaryRewardId; }
};

// The range between two tiers, in tokens since the season began.
struct SeasonPassSegment {
    std::int64_t from = 0, to = 1;
    bool isComplete = false;  // no tiers left

    struct Count {
        int has, needs;
    };
    // `wallet` may be fractional while its display counts up.
    Count CountAt(double wallet) const;
    float FillAt(double wallet) const;
};

// The tiers of one season and their claim state. Empty if the pass is disabled or misconfigured.
class SeasonPassMilestoneProgress {
public:
    SeasonPassMilestoneProgress(const SeasonEventConfig& config, int season);

    std::span<const SeasonPassRewardTier> Tiers() const { return _tiers; }
    int Track() const { return _config.pass.TrackOf(_season); }
    // Total tokens needed to open a tier.
    std::int64_t ThresholdOf(int tier) const;

    std::uint32_t Claims() const { return ClaimsOf(Track()); }
    std::uint32_t ClaimsOf(int track) const;
    bool IsClaimed(int track, int tier) const;
    // The lowest unclaimed tier.
    std::optional<int> NextTier() const { return NextTier(Claims()); }
    std::optional<int> NextTier(std::uint32_t claims) const;
    RewardId NextReward() const { return NextReward(Claims()); }
    RewardId NextReward(std::uint32_t claims) const;
    // The segment after the claimed tiers, or the one that contains `wallet`.
    SeasonPassSegment ClaimedSegment() const;
    SeasonPassSegment SegmentAt(double wallet) const;
    // Values at which an animated wallet pauses: each tier threshold on the way, and `to`.
    std::vector<std::int64_t> StopsBetween(std::int64_t from, std::int64_t to) const;

    // Grants each reached tier once and returns the new claims. A tier stays claimed even if its reward fails
    // to be granted; that is logged.
    std::uint32_t ClaimReached(std::int64_t wallet, RewardHandler& rewardHandler,
                               const RewardService& rewards) const;
    SeasonMilestoneRewardFxModel MilestoneOf(std::uint32_t newClaims) const;
    SeasonMilestoneRewardFxModel MilestoneOfTier(int tier) const;

    // Number of won levels with tokens in this season.
    int LevelsWithTokens() const;
    void CountLevelWithTokens() const;

    // Clears the progress of the previous season. On a new device there is none, and the wallet is kept.
    void Align(bool hasJustBegun) const;

private:
    void ForgetClaims() const;

    const SeasonEventConfig& _config;
    int _season;
    std::span<const SeasonPassRewardTier> _tiers;
};
