#pragma once

#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Journey.h"

struct PlayerExperimentInfo {
    PlayerExperimentId experimentId;
    std::optional<std::string> displayName;
    std::optional<std::string> description;

    RECORD(PlayerExperimentInfo, (experimentId, 1), (displayName, 2), (description, 3))
};

// What only the backend knows: all levels with their banks, from which it hands out windows, and the
// journeys.
struct ServerGameConfig {
    ConfigLibrary<PlayerExperimentInfo> playerExperiments{{}};
    ConfigLibrary<LevelsBankInfo> levelsBanks;
    ConfigLibrary<LevelInfo> levels;
    JourneySettings journeySettings;
    ConfigLibrary<JourneyMilestoneConfigInfo> journeyMilestoneConfigs;
    ConfigLibrary<JourneyConfigInfo> journeyConfigs;
    ConfigLibrary<JourneyVisualInfo> journeyVisuals;

    RECORD(ServerGameConfig, (playerExperiments, "PlayerExperiments", InArchive{}),
           (levelsBanks, "LevelsBanks", InArchive{}), (levels, "Levels", InArchive{}),
           (journeySettings, "JourneySettings", InArchive{}),
           (journeyMilestoneConfigs, "JourneyMilestoneConfigs", InArchive{}),
           (journeyConfigs, "JourneyConfigs", InArchive{}), (journeyVisuals, "JourneyVisuals", InArchive{}))
};
