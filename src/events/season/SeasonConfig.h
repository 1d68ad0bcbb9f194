#pragma once

#include "SharedCode/Ids.h"
#include "framework/time/DateTime.h"
#include "ui-framework/kit/Tones.h"

#include <string>
#include <vector>

struct LevelData;

// How a season looks: its name (a term, too), its token, its landscape and its colour.
struct SeasonPresentation {
    std::string name = "Season";
    const char* token = "season/token_blossom";
    const char* picture = "season/picture_blossom";
    Kit::Tones tones = Kit::IronBlue;
    int firstWeek = 1, lastWeek = 52;  // of the year

    bool ContainsWeek(int week) const;
};

// Seasons follow one another in this order, and begin again.
struct SeasonCatalog {
    std::vector<SeasonPresentation> entries;
    SeasonPresentation fallback;

    const SeasonPresentation& Get(int index) const;
    // For those who go by the calendar instead; the first one that fits.
    const SeasonPresentation& ForWeek(int week) const;
    static int WeekOf(DateTime date);  // 1 to 52
};

// What a number of tokens opens, counted from the tier before.
struct SeasonPassTier {
    int tokens = 0;
    RewardId reward;
};

// Several tracks of tiers, end to end. Each season plays one of them.
struct SeasonPassConfig {
    int tiersPerTrack = 10;
    int trackCount = 3;
    std::vector<SeasonPassTier> tiers;

    int TrackOf(int season) const;
};

// How seasons go. The defaults are those of the game; what it shows and pays is in GameSeasons().
struct SeasonConfig {
    struct BonusTier {
        int fromTokens, coins;
    };
    struct CountWeight {
        int tokens, weight;
    };

    bool isEnabled = true;
    int durationDays = 7;
    SeasonCatalog catalog;
    SeasonPassConfig pass;
    std::string savePrefix = "season_main";
    std::string walletKey;  // without one, tokens aren't kept and the pass is off

    int firstLevel = 11;  // with tokens
    // Tokens ride on balls drawn by chance; otherwise on the star balls of the level.
    bool drawsBalls = true;
    std::vector<CountWeight> countWeights{{0, 20}, {1, 10}, {2, 10}, {3, 30}, {4, 20}, {5, 10}};
    int leastTokens = 1, mostTokens = 6;  // in a level, where no weight counts
    int capWithoutTokens = 1;
    std::vector<BonusTier> levelBonus{{1, 5}, {3, 15}, {5, 30}};
    int resultsBannerFirstLevel = 0;  // 0: with the first tokens

    int DrawTokenCount(int balls) const;
    int BonusFor(int tokens) const;
    int ResultsBannerFrom() const {
        return resultsBannerFirstLevel >= 1 ? resultsBannerFirstLevel : firstLevel;
    }
    TimeSpan Duration() const { return 24h * (durationDays < 1 ? 1 : durationDays); }
    std::string KeyOf(std::string_view value) const;  // where the device keeps it
    static int CountStarBalls(const LevelData& level);
};

SeasonConfig GameSeasons();
