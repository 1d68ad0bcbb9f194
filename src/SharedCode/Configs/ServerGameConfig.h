/*
 * Groups the experiments, levels and journeys that the backend works with into one configuration.
 * GameConfigArchive reads and writes each member of ServerGameConfig as an entry of its own,
 * always in the Persisted form.
 */
#pragma once

#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Journey.h"

struct PlayerExperimentInfo {
    PlayerExperimentId experimentId;
    std::optional<std::string> displayName;
    std::optional<std::string> description;

    RECORD(PlayerExperimentInfo, (experimentId, 1), (displayName, 2), (description, 3))
};

// Configuration that only the backend knows. Clients receive the parts that they need as messages.
struct ServerGameConfig {
    // Starts empty, so IsSet is true even before loading; the other libraries start unset.
    ConfigLibrary<PlayerExperimentInfo> playerExperiments{{}};
    ConfigLibrary<LevelsBankInfo> levelsBanks;
    ConfigLibrary<LevelInfo> levels;
    JourneySettings journeySettings;
    ConfigLibrary<JourneyMilestoneConfigInfo> journeyMilestoneConfigs;
    ConfigLibrary<JourneyConfigInfo> journeyConfigs;
    ConfigLibrary<JourneyVisualInfo> journeyVisuals;

    // Every entry is required, so LoadServer throws for an archive in which only the shared
    // configuration was stored.
    RECORD(ServerGameConfig, (playerExperiments, "PlayerExperiments", InArchive{}),
           (levelsBanks, "LevelsBanks", InArchive{}), (levels, "Levels", InArchive{}),
           (journeySettings, "JourneySettings", InArchive{}),
           (journeyMilestoneConfigs, "JourneyMilestoneConfigs", InArchive{}),
           (journeyConfigs, "JourneyConfigs", InArchive{}), (journeyVisuals, "JourneyVisuals", InArchive{}))
};
