#pragma once

#include "SharedCode/Configs/Build/Sheet.h"
#include "SharedCode/Configs/GameConfigArchive.h"
#include "framework/records/Record.h"
#include "framework/records/TypeCodes.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct BuildSourceBase {
    virtual ~BuildSourceBase() = default;
};

// A spreadsheet that designers edit. The sheets built here are copies of it.
struct BuildSource final : BuildSourceBase {
    std::optional<std::string> name;
    std::optional<std::string> spreadsheetId;

    RECORD(BuildSource, (name, 1), (spreadsheetId, 2))
};

template <>
struct TypeCodes<BuildSourceBase> : TypeCodeList<TypeCode<1, BuildSource>> {};

struct GameConfigBuildParameters {
    virtual ~GameConfigBuildParameters() = default;
};

// Builds everything.
struct DefaultGameConfigBuildParameters final : GameConfigBuildParameters {
    std::shared_ptr<const BuildSourceBase> defaultSource;

    RECORD(DefaultGameConfigBuildParameters, (defaultSource, 101))
};

// Selects what to build. The entries of a disabled group are copied from the previous archive.
struct LiveOpsGameConfigBuildParameters final : GameConfigBuildParameters {
    bool buildNotifications = true;
    bool buildPlayerExperiments = true;
    bool buildLevels = true;
    bool buildJourney = true;
    bool buildRewards = true;
    bool buildAds = true;
    bool buildCoffeeBreak = true;
    bool buildBeginnerBonus = true;
    bool buildPackReward = true;
    std::shared_ptr<const BuildSourceBase> defaultSource;

    bool IsIncremental() const;
    bool Builds(std::string_view entry) const;

    RECORD(LiveOpsGameConfigBuildParameters, (buildNotifications, 1), (buildPlayerExperiments, 2),
           (buildLevels, 3), (buildJourney, 4), (buildRewards, 5), (buildAds, 6), (buildCoffeeBreak, 7),
           (buildBeginnerBonus, 8), (buildPackReward, 9), (defaultSource, 101))
};

template <>
struct TypeCodes<GameConfigBuildParameters> : TypeCodeList<TypeCode<100, DefaultGameConfigBuildParameters>,
                                                           TypeCode<200, LiveOpsGameConfigBuildParameters>> {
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
std::vector<std::shared_ptr<const BuildSource>> ReadBuildSources(const Sheets& sheets,
                                                                 ConfigFindings& findings);

// Builds an archive from the sheets, one per entry. An incremental build needs the previous archive.
GameConfigBuildResult BuildGameConfig(const Sheets& sheets,
                                      const LiveOpsGameConfigBuildParameters& parameters = {},
                                      const GameConfigArchive* previous = nullptr,
                                      GameConfigCheck check = nullptr);
