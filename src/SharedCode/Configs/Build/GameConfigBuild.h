#pragma once

#include "SharedCode/Configs/Build/Sheet.h"
#include "SharedCode/Configs/GameConfigArchive.h"
#include "framework/records/Record.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

// A spreadsheet that designers work in. The sheets that are built here are its copies.
struct BuildSource {
    std::optional<std::string> name;
    std::optional<std::string> spreadsheetId;

    RECORD(BuildSource, (name), (spreadsheetId))
};

// What to build anew. The entries of a group that is switched off are taken from the archive before.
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
    GameConfigArchive archive;  // of use only without findings
    ConfigFindings findings;
    std::vector<std::pair<std::string, std::size_t>> entries;  // each with the number of its items
};

// The spreadsheets that the sheet "BuildSources" names.
std::vector<BuildSource> ReadBuildSources(const Sheets& sheets, ConfigFindings& findings);

// Makes an archive of the designers' sheets, one per entry. An incremental build needs the archive before.
GameConfigBuildResult BuildGameConfig(const Sheets& sheets,
                                      const LiveOpsGameConfigBuildParameters& parameters = {},
                                      const GameConfigArchive* previous = nullptr);
