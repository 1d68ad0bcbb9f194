/*
 * Holds the rules that turn a season's number, a level and its tokens into looks, reward tracks,
 * token counts and coins, and fills in the game's own seasons.
 */
#include "events/season/SeasonEventConfig.h"

#include "core-play/model/LevelData.h"
#include "engine/core/Random.h"
#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

const SeasonPresentationEntry& SeasonCatalogConfig::Get(int index) const {
    if (entries.empty()) return fallback;
    const int count = int(entries.size());
    // The second remainder keeps negative indexes in range: with 3 entries, -1 gives 2.
    return entries[std::size_t((index % count + count) % count)];
}

int SeasonPassRewardsConfig::TrackOf(int season) const {
    // Widened first, because the lowest int has no positive counterpart.
    return int(std::abs(std::int64_t(season)) % std::max(trackCount, 1));
}

int SeasonEventConfig::DrawTokenCount(int balls) const {
    std::vector<float> weights;
    for (const SeasonRandomCountWeight& each : countWeights) weights.push_back(float(each.weight));
    const auto drawn = Random::Get().PickByWeight(weights);
    // Sorted, so limits given in reverse order still form a range.
    const auto [least, most] = std::minmax(minTokens, maxTokens);
    const int count = drawn ? countWeights[*drawn].tokens : Random::Get().Int(least, most);
    // A level can't have more tokens than balls: a draw of 5 with 2 balls gives 2.
    return std::clamp(count, 0, std::max(balls, 0));
}

int SeasonEventConfig::EvaluateEndLevelBonus(int tokens) const {
    int coins = 0;
    // The last tier that fits wins, so tiers must be in ascending order. With the defaults, 4
    // tokens give 15 coins and 0 give none.
    for (const SeasonEndLevelTier& tier : levelBonus)
        if (tier.fromTokens <= tokens) coins = tier.coins;
    return coins;
}

std::string SeasonEventConfig::KeyOf(std::string_view value) const {
    const std::string_view prefix = Trimmed(savePrefix);
    // No separator is added between the prefix and the value.
    return fmt::format("{}{}", prefix.empty() ? "season_default" : prefix, value);
}

int SeasonEventConfig::CountStarBalls(const LevelData& level) {
    std::ptrdiff_t count = std::ranges::count_if(level.balls, &BallConfig::hasStar);
    for (const auto& dispenser : level.dispensers)
        count += std::ranges::count_if(dispenser.balls, &BallConfig::hasStar);
    return int(count);
}

SeasonEventConfig GameSeasons() {
    // A level gives 2.5 tokens on average, so about ten levels a day open all tiers.
    constexpr int Tokens[] = {5, 8, 12, 14, 15, 16, 16, 17, 18, 19};

    SeasonEventConfig config;
    config.walletKey = "season_wallet";
    config.catalog.entries = {
        {"Glass Garden", "season/token_blossom", "season/picture_blossom", Crystal::Pink, 1, 17},
        {"Pearl Bay", "season/token_shell", "season/picture_shell", Crystal::Cyan, 18, 35},
        {"Lantern Nights", "season/token_lantern", "season/picture_lantern", Crystal::Purple, 36, 52},
    };
    // The tracks follow the order of the seasons above. `tiersPerTrack` must not exceed the ten
    // entries of `Tokens`, which add up to 140 per track.
    for (const char* track : {"garden", "bay", "nights"})
        for (int tier = 0; tier < config.pass.tiersPerTrack; ++tier)
            config.pass.tiers.push_back(
                {Tokens[tier], RewardId(fmt::format("season_{}_{}", track, tier + 1))});
    return config;
}
