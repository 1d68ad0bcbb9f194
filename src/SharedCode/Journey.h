#pragma once

#include "SharedCode/LevelProgression.h"

// A journey is a timed run of levels that the backend starts for a player on request; when it is over, a
// cool-off period passes before the next.

struct JourneyMilestone {
    int level = 0;
    RewardId rewardConfigId;

    RECORD(JourneyMilestone, (level, 1), (rewardConfigId, 2))
};

struct JourneyMilestoneConfigInfo {
    JourneyMilestoneConfigId id;
    std::optional<std::vector<std::shared_ptr<const JourneyMilestone>>> milestones;

    RECORD(JourneyMilestoneConfigInfo, (id, 1), (milestones, 2))
};

struct JourneyVisualInfo {
    JourneyVisualId id;
    std::optional<std::string> titleLocalizationKey;
    std::optional<std::string> assetId;

    RECORD(JourneyVisualInfo, (id, 1), (titleLocalizationKey, 2), (assetId, 3))
};

struct JourneyConfigInfo {
    JourneyConfigId id;
    JourneyVisualId visualId;
    LevelsBankId levelsBank;
    JourneyMilestoneConfigId milestoneConfig;
    TimeSpan duration{};
    int order = 0;

    RECORD(JourneyConfigInfo, (id, 1), (visualId, 2), (levelsBank, 3), (milestoneConfig, 4), (duration, 5),
           (order, 6))
};

struct JourneySettings {
    TimeSpan coolOffPeriod{};

    RECORD(JourneySettings, (coolOffPeriod, 1))
};

// A player's journey progress, stored only by the backend.
struct JourneyState {
    JourneyConfigId activeJourneyId;
    DateTime startTime;
    int playedJourneyCount = 0;
    TimeSpan coolOffPeriod{};

    RECORD(JourneyState, (activeJourneyId, 1), (startTime, 2), (playedJourneyCount, 3), (coolOffPeriod, 4))
};

// An active journey as the client receives and stores it. It is complete, because the client has no journey
// configuration.
struct JourneyData {
    std::optional<std::string> id;
    DateTime startTimeMeta;
    DateTime endTimeMeta;
    std::optional<LevelInfos> levels;
    std::optional<std::vector<std::shared_ptr<const JourneyMilestone>>> milestones;
    TimeSpan coolOffPeriod{};
    std::shared_ptr<const JourneyVisualInfo> visual;

    // In local time.
    DateTime StartTime() const { return startTimeMeta.ToLocal(); }
    DateTime EndTime() const { return endTimeMeta.ToLocal(); }
    DateTime NextJourneyTime() const { return (endTimeMeta + coolOffPeriod).ToLocal(); }

    RECORD(JourneyData, (id, 1), (startTimeMeta, 2), (endTimeMeta, 3), (levels, 4), (milestones, 5),
           (coolOffPeriod, 6), (visual, 7))
};
