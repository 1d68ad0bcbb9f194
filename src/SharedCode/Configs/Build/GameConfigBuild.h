#pragma once

#include "SharedCode/Configs/Build/Sheet.h"
#include "SharedCode/Configs/GameConfigArchive.h"
#include "framework/records/Record.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

// A spreadsheet that designers edit. The sheets built here are copies of it.
struct BuildSource {
    std::optional<std::string> name;
    std::optional<std::string> spreadsheetId;

    RECORD(BuildSource, (name), (spreadsheetId))
};

// Selects what to build. The entries of a disabled group are copied from the previous archive.
struct LiveOpsGameConfigBuildParameters {
    bool buildNotifications = true;
    bool buildPlayerExperiments = true;
    bool buildLevels = true;
    bool buildJourney = true;
    bool buildRewards = true;
    bool buildAds = true;
    bool buildCoffeeBreak = true;
    bool buildBeginnerBonus = true;
    bool buildPackReward = true;

    bool IsIncremental() const;
    bool Builds(std::string_view entry) const;

    RECORD(LiveOpsGameConfigBuildParameters, (buildNotifications, 1), (buildPlayerExperiments, 2),
           (buildLevels, 3), (buildJourney, 4), (buildRewards, 5), (buildAds, 6), (buildCoffeeBreak, 7),
           (buildBeginnerBonus, 8), (buildPackReward, 9))
};

struct GameConfigBuildResult {
    GameConfigArchive archive;  // valid only if there are no findings
    ConfigFindings findings;
    std::vector<std::pair<std::string, std::size_t>> entries;  // each with the number of its items
};

// A check that needs code of the game, such as its level format.
using GameConfigCheck = void (*)(const SharedGameConfig& shared, const ServerGameConfig& server,
                                 const GameLocalizations& texts, ConfigFindings& findings);

// The spreadsheets listed in the sheet "BuildSources".
std::vector<BuildSource> ReadBuildSources(const Sheets& sheets, ConfigFindings& findings);

// Builds an archive from the sheets, one per entry. An incremental build needs the previous archive.
GameConfigBuildResult BuildGameConfig(const Sheets& sheets,
                                      const LiveOpsGameConfigBuildParameters& parameters = {},
                                      const GameConfigArchive* previous = nullptr,
                                      GameConfigCheck check = nullptr);
