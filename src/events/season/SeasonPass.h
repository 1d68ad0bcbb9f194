#pragma once

#include "events/season/SeasonConfig.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

class RewardHandler;
class RewardService;

// What a won level has opened, for the screen that shows it in full.
struct SeasonMilestone {
    std::uint32_t newClaims = 0;  // a bit for each tier
    RewardId reward;              // of the highest

    bool IsShown() const { return newClaims != 0 && reward; }
};

// The way from one tier to the next; both ends count from the beginning of the season.
struct SeasonPassSegment {
    std::int64_t from = 0, to = 1;
    bool isComplete = false;  // there is no further tier

    struct Count {
        int has, needs;
    };
    // For a wallet that may just be counting up.
    Count CountAt(double wallet) const;
    float FillAt(double wallet) const;
};

// The tiers of one season, and which of them the player has been paid. A season without a usable pass has
// none.
class SeasonPass {
public:
    SeasonPass(const SeasonConfig& config, int season);

    std::span<const SeasonPassTier> Tiers() const { return _tiers; }
    int Track() const { return _config.pass.TrackOf(_season); }
    // With how many tokens in all a tier opens.
    std::int64_t ThresholdOf(int tier) const;

    std::uint32_t Claims() const { return ClaimsOf(Track()); }
    std::uint32_t ClaimsOf(int track) const;
    bool IsClaimed(int track, int tier) const;
    // The lowest tier that isn't claimed.
    std::optional<int> NextTier() const { return NextTier(Claims()); }
    std::optional<int> NextTier(std::uint32_t claims) const;
    RewardId NextReward() const { return NextReward(Claims()); }
    RewardId NextReward(std::uint32_t claims) const;
    // As far as tiers are claimed, or as a wallet says.
    SeasonPassSegment ClaimedSegment() const;
    SeasonPassSegment SegmentAt(double wallet) const;
    // Where a wallet that counts up pauses: at each tier on its way, and at its end.
    std::vector<std::int64_t> StopsBetween(std::int64_t from, std::int64_t to) const;

    // Pays each tier that the wallet has reached, once. A tier counts as claimed even when its reward can't
    // be granted: the log has a line about it. Gives back the new claims.
    std::uint32_t ClaimReached(std::int64_t wallet, RewardHandler& rewardHandler,
                               const RewardService& rewards) const;
    SeasonMilestone MilestoneOf(std::uint32_t newClaims) const;
    SeasonMilestone MilestoneOfTier(int tier) const;

    // Won levels of this season that had tokens.
    int LevelsWithTokens() const;
    void CountLevelWithTokens() const;

    // Clears what was kept of another season. The first one on a device finds nothing to clear.
    void Align(bool hasJustBegun) const;

private:
    void ForgetClaims() const;

    const SeasonConfig& _config;
    int _season;
    std::span<const SeasonPassTier> _tiers;
};
