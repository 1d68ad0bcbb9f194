#pragma once

#include "SharedCode/Ids.h"
#include "framework/time/DateTime.h"
#include "ui-framework/kit/Tones.h"

#include <string>
#include <vector>

struct LevelData;

// Name and artwork of a season. The name is also a text key.
struct SeasonPresentationEntry {
    std::string name = "Season";
    const char* token = "season/token_blossom";
    const char* picture = "season/picture_blossom";
    Tones tones = Kit::IronBlue;
    int firstWeek = 1, lastWeek = 52;  // of the year; not used by the rotation
};

// Seasons run in this order and then repeat.
struct SeasonCatalogConfig {
    std::vector<SeasonPresentationEntry> entries;
    SeasonPresentationEntry fallback;

    const SeasonPresentationEntry& Get(int index) const;
};

// A reward and the tokens it costs on top of the previous tier.
struct SeasonPassRewardTier {
    int tokens = 0;
    RewardId reward;
};

// Several tracks of tiers in one list. Each season uses one track.
struct SeasonPassRewardsConfig {
    int tiersPerTrack = 10;
    int trackCount = 3;
    std::vector<SeasonPassRewardTier> tiers;

    int TrackOf(int season) const;
};

// Season rules. The defaults apply to the game; GameSeasons() adds its seasons and rewards.
struct SeasonEventConfig {
    struct SeasonEndLevelTier {
        int fromTokens, coins;
    };
    struct SeasonRandomCountWeight {
        int tokens, weight;
    };

    bool isEnabled = true;
    int durationDays = 7;
    SeasonCatalogConfig catalog;
    SeasonPassRewardsConfig pass;
    std::string savePrefix = "season_main";
    std::string walletKey;  // if empty, tokens aren't saved and the pass is disabled

    int firstLevel = 11;  // first level with tokens
    // If true, tokens are placed on random balls; otherwise the level's star balls count as tokens.
    bool drawsBalls = true;
    std::vector<SeasonRandomCountWeight> countWeights{{0, 20}, {1, 10}, {2, 10}, {3, 30}, {4, 20}, {5, 10}};
    int minTokens = 1, maxTokens = 6;  // per level, if `countWeights` has no positive weight
    int capWithoutTokens = 1;
    std::vector<SeasonEndLevelTier> levelBonus{{1, 5}, {3, 15}, {5, 30}};
    int resultsBannerFirstLevel = 0;  // 0: same as `firstLevel`

    int DrawTokenCount(int balls) const;
    int EvaluateEndLevelBonus(int tokens) const;
    int ResultsBannerFrom() const {
        return resultsBannerFirstLevel >= 1 ? resultsBannerFirstLevel : firstLevel;
    }
    TimeSpan Duration() const { return 24h * (durationDays < 1 ? 1 : durationDays); }
    std::string KeyOf(std::string_view value) const;  // key in the preferences
    static int CountStarBalls(const LevelData& level);
};

SeasonEventConfig GameSeasons();
