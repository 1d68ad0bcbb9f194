/*
 * Turns a season's tier costs and a token count into claims, progress segments and payouts. The
 * constructor cuts the current track out of one flat tier list, and the other methods work on that
 * span. The object itself doesn't change: claims and counts live in Preferences under keys made by
 * the config, so objects built at different moments read the same state. Claims are bits, one for
 * a tier, and thresholds are running sums of tier costs. ClaimReached checks which season the
 * stored claims belong to before it pays, while Align does the wider reset when a season changes.
 */
#include "events/season/SeasonPassMilestoneProgress.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/RewardHandler.h"

#include <algorithm>
#include <cmath>

constexpr std::string_view ClaimsSeasonKey = "_sp_rewards_season_bind", ClaimsKey = "_sp_rewards_mask_tr",
                           LevelCountKey = "_sp_levels_with_tokens_season",
                           AlignedSeasonKey = "_sp_wallet_season_seq";
constexpr int MaxTiers = 32;  // claims are stored as a 32-bit mask
// A wallet that counts up can land just under a whole number. With this slack 2.99995 is shown as
// 3 instead of 2.
constexpr double CountingSlack = 0.0001;

static std::uint32_t BitOf(int tier) {
    // The modulo keeps the shift below 32, as a larger shift of a 32-bit value is undefined.
    return 1u << (unsigned(tier) % MaxTiers);
}

SeasonPassSegment::Count SeasonPassSegment::CountAt(double wallet) const {
    if (isComplete) return {1, 1};
    // At least 1, so a segment without length doesn't read as "0/0". From 30 to 50 with a wallet
    // of 42.5 gives 12 of 20.
    const auto needs = std::max<std::int64_t>(to - from, 1);
    const double has = std::floor(std::clamp(wallet - double(from), 0.0, double(needs)) + CountingSlack);
    return {int(std::min<std::int64_t>(std::int64_t(has), needs)), int(needs)};
}

float SeasonPassSegment::FillAt(double wallet) const {
    if (isComplete) return 1;
    // Without length there is nothing to divide by, so the bar is either full or empty.
    if (from >= to) return wallet >= double(to) ? 1.0f : 0.0f;
    return std::clamp(float((wallet - double(from)) / double(to - from)), 0.0f, 1.0f);
}

SeasonPassMilestoneProgress::SeasonPassMilestoneProgress(const SeasonEventConfig& config, int season)
    : _config(config), _season(season) {
    const SeasonPassRewardsConfig& pass = config.pass;
    if (!config.isEnabled || config.walletKey.empty() || pass.trackCount < 1 || pass.tiersPerTrack < 1)
        return;
    // Track 2 with 5 tiers a track begins at entry 10 and needs 15 entries. If the list is
    // shorter, the span stays empty, which means no pass. The span points into the config, so the
    // config must outlive this object.
    const std::size_t begin = std::size_t(Track()) * std::size_t(pass.tiersPerTrack);
    if (pass.tiers.size() >= begin + std::size_t(pass.tiersPerTrack))
        _tiers = std::span(pass.tiers).subspan(begin, std::size_t(pass.tiersPerTrack));
}

std::int64_t SeasonPassMilestoneProgress::ThresholdOf(int tier) const {
    std::int64_t sum = 0;
    // Includes the tier itself: costs of 10, 20 and 30 give 30 for tier 1. Negative costs count as
    // 0, so thresholds never fall. The tier has to be within the span.
    for (const SeasonPassRewardTier& each : _tiers.first(std::size_t(tier) + 1))
        sum += std::max(each.tokens, 0);
    return sum;
}

std::uint32_t SeasonPassMilestoneProgress::ClaimsOf(int track) const {
    return std::uint32_t(Preferences::Get().GetInt(_config.KeyOf(ClaimsKey) + std::to_string(track)));
}

bool SeasonPassMilestoneProgress::IsClaimed(int track, int tier) const {
    return (ClaimsOf(track) & BitOf(tier)) != 0;
}

std::optional<int> SeasonPassMilestoneProgress::NextTier(std::uint32_t claims) const {
    // Finds gaps too: with claims 0b101 the next tier is 1.
    for (int tier = 0; tier < int(_tiers.size()); ++tier)
        if (!(claims & BitOf(tier))) return tier;
    return std::nullopt;
}

RewardId SeasonPassMilestoneProgress::NextReward(std::uint32_t claims) const {
    const auto tier = NextTier(claims);
    return tier ? _tiers[std::size_t(*tier)].reward : RewardId();
}

SeasonPassSegment SeasonPassMilestoneProgress::ClaimedSegment() const {
    SeasonPassSegment segment;
    if (_tiers.empty()) return segment;
    const std::uint32_t claims = Claims();
    // Adds up the costs of claimed tiers, whatever the wallet holds. Costs of 10, 20 and 30 with
    // the first two claimed give a segment from 30 to 60.
    for (int tier = 0; tier < int(_tiers.size()); ++tier)
        if (claims & BitOf(tier)) segment.from += std::max(_tiers[std::size_t(tier)].tokens, 0);
    const auto next = NextTier();
    segment.isComplete = !next;
    segment.to = next ? segment.from + std::max(_tiers[std::size_t(*next)].tokens, 1)
                      : std::max<std::int64_t>(segment.from, 1);
    return segment;
}

SeasonPassSegment SeasonPassMilestoneProgress::SegmentAt(double wallet) const {
    SeasonPassSegment segment;
    for (int tier = 0; tier < int(_tiers.size()); ++tier) {
        segment.to = ThresholdOf(tier);
        // A wallet equal to a threshold has passed it: with costs of 10 and 20, a wallet of 10 is
        // in the segment from 10 to 30.
        if (double(segment.to) > wallet) return segment;
        segment.from = segment.to;
    }
    segment.isComplete = !_tiers.empty();
    segment.to = std::max<std::int64_t>(segment.from, 1);
    return segment;
}

std::vector<std::int64_t> SeasonPassMilestoneProgress::StopsBetween(std::int64_t from,
                                                                    std::int64_t to) const {
    std::vector<std::int64_t> stops;
    if (from >= to) return stops;
    // The comparison with the last stop is strict, so tiers that cost nothing add no second stop
    // at the same value. Thresholds of 10, 30 and 60 on the way from 10 to 45 give 30 and 45.
    for (int tier = 0; tier < int(_tiers.size()); ++tier)
        if (const auto threshold = ThresholdOf(tier);
            threshold > (stops.empty() ? from : stops.back()) && threshold <= to)
            stops.push_back(threshold);
    if (stops.empty() || stops.back() != to) stops.push_back(to);
    return stops;
}

static void Grant(const RewardId& reward, RewardHandler& rewardHandler, const RewardService& rewards) {
    if (!reward) return;
    bool isGranted = false;
    Guarded("SeasonPassMilestoneProgress",
            [&] { isGranted = rewardHandler.Grant(rewards.GetRewards(reward)).IsSuccess(); });
    if (!isGranted)
        Log::Error("[SeasonPassRewardsGrantService] Grant failed for rewardId '{}'.", reward.ToString());
}

std::uint32_t SeasonPassMilestoneProgress::ClaimReached(std::int64_t wallet, RewardHandler& rewardHandler,
                                                        const RewardService& rewards) const {
    if (_tiers.empty()) return 0;
    Preferences& stored = Preferences::Get();
    const std::string season = _config.KeyOf(ClaimsSeasonKey);
    // Must come before the claims are read. Otherwise a track that is used again in a later season
    // would still look paid.
    if (!stored.Has(season) || stored.GetInt(season) != _season) ForgetClaims();

    const std::uint32_t before = Claims();
    std::uint32_t claims = before;
    for (int tier = 0; tier < int(_tiers.size()); ++tier) {
        // With costs of 10, 20 and 30, claims 0b001 and a wallet of 35, tier 1 is paid and 0b010
        // is returned.
        if (claims & BitOf(tier) || wallet < ThresholdOf(tier)) continue;
        claims |= BitOf(tier);
        Grant(_tiers[std::size_t(tier)].reward, rewardHandler, rewards);
    }
    stored.SetInt(_config.KeyOf(ClaimsKey) + std::to_string(Track()), claims);
    return claims & ~before;
}

SeasonMilestoneRewardFxModel SeasonPassMilestoneProgress::MilestoneOf(std::uint32_t newClaims) const {
    // Goes down from the top, so the first match is the highest new tier. If that one has no
    // reward, the result is empty even when a lower tier has one.
    for (int tier = int(_tiers.size()); tier-- > 0;)
        if (newClaims & BitOf(tier)) {
            const RewardId& reward = _tiers[std::size_t(tier)].reward;
            return reward ? SeasonMilestoneRewardFxModel{newClaims, reward} : SeasonMilestoneRewardFxModel();
        }
    return {};
}

SeasonMilestoneRewardFxModel SeasonPassMilestoneProgress::MilestoneOfTier(int tier) const {
    return tier >= 0 && tier < int(_tiers.size()) ? MilestoneOf(BitOf(tier)) : SeasonMilestoneRewardFxModel();
}

int SeasonPassMilestoneProgress::LevelsWithTokens() const {
    return Preferences::Get().GetCount(_config.KeyOf(LevelCountKey));
}

void SeasonPassMilestoneProgress::CountLevelWithTokens() const {
    Preferences::Get().SetInt(_config.KeyOf(LevelCountKey), LevelsWithTokens() + 1);
}

void SeasonPassMilestoneProgress::Align(bool hasJustBegun) const {
    Preferences& stored = Preferences::Get();
    const std::string aligned = _config.KeyOf(AlignedSeasonKey);
    const bool isFirst = !stored.Has(aligned);
    // The index alone isn't enough: in a catalog with one season the next season has the same
    // index, and only the flag tells them apart.
    if (!isFirst && !hasJustBegun && stored.GetInt(aligned) == _season) return;
    if (!isFirst) {
        ForgetClaims();
        if (!_config.walletKey.empty()) stored.SetInt(_config.walletKey, 0);
        stored.Delete(_config.KeyOf(LevelCountKey));
    }
    stored.SetInt(aligned, _season);
}

void SeasonPassMilestoneProgress::ForgetClaims() const {
    // Clears at least track 0, even if the config has no tracks.
    for (int track = 0; track < std::max(_config.pass.trackCount, 1); ++track)
        Preferences::Get().Delete(_config.KeyOf(ClaimsKey) + std::to_string(track));
    // Marks the cleared claims as this season's, so ClaimReached doesn't clear them again.
    Preferences::Get().SetInt(_config.KeyOf(ClaimsSeasonKey), _season);
}
