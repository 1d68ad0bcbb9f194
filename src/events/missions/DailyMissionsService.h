#pragma once

#include "engine/core/Event.h"
#include "events/missions/DailyMissionsConfig.h"
#include "framework/records/Record.h"
#include "framework/time/DateTime.h"
#include "rewards/RewardHandler.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class AnalyticsManager;
class Random;
class RewardService;

struct MissionProgress {
    std::string id;
    int currentAmount = 0;
    bool claimed = false;
    bool notifiedReady = false;

    RECORD(MissionProgress, (id, "Id"), (currentAmount, "CurrentAmount"), (claimed, "Claimed"),
           (notifiedReady, "NotifiedReady"))
};

struct MilestoneRolledReward {
    int ptsThreshold = 0;
    std::vector<int> pickedVariantIndices;
    bool opened = false;

    RECORD(MilestoneRolledReward, (ptsThreshold, "PtsThreshold"),
           (pickedVariantIndices, "PickedVariantIndices"), (opened, "Opened"))
};

// Persistent state of one day of missions.
struct DailyMissionsState {
    std::string dateIso;  // device time
    int pts = 0;
    std::vector<MissionProgress> missions;
    std::vector<MilestoneRolledReward> milestones;  // in the order of the configured chests

    RECORD(DailyMissionsState, (dateIso, "DateIso"), (pts, "Pts"), (missions, "Missions"),
           (milestones, "Milestones"))
};

// Daily missions, the points they earn and the chests those points open. A day ends at midnight, device time;
// the next report then starts a new one and discards unclaimed missions.
class DailyMissionsService final {
public:
    static constexpr int MaxPoints = 100;

    DailyMissionsService(DailyMissionsConfig config, AnalyticsManager& analytics, RewardService& rewards,
                         RewardHandler& rewardHandler);

    // Starts a new day if the date has changed.
    void EnsureRolledForToday();
    static std::string Today();  // "2024-05-31"
    static TimeSpan GetTimeUntilReset();
    static std::string GetFormattedTimeUntilReset();  // "07H 05M 09S"

    // Adds to all missions of this type that match `detail`.
    void ReportProgress(DailyMissionType type, std::int64_t amount = 1, const DailyMissionParam& detail = {});
    // Raises progress to `value`; never lowers it.
    void ReportAbsoluteProgress(DailyMissionType type, std::int64_t value,
                                const DailyMissionParam& detail = {});
    void ReportReachedLevel(int level);
    // Progress is saved with the next claim or by this call.
    void FlushSave();

    const DailyMissionsConfig& Config() const { return _config; }
    const std::vector<MissionProgress>& Missions() const { return _day->missions; }
    int Points() const { return _day->pts; }
    bool IsMissionReadyToClaim(const MissionProgress& mission) const;
    bool HasUnclaimedCompletedMission() const;
    // Returns false if there is nothing to claim.
    bool TryClaim(const std::string& missionId);

    int ChestCount() const { return int(_day->milestones.size()); }
    int ChestPoints(int index) const { return _day->milestones.at(std::size_t(index)).ptsThreshold; }
    bool IsMilestoneReady(int index) const;
    bool IsMilestoneOpened(int index) const;
    bool HasReadyMilestone() const;  // a chest that can be opened
    std::vector<RewardId> GetMilestoneAwardsForToday(int chest) const;
    // Grants the contents and returns them; nullopt if the chest can't be opened.
    std::optional<Rewards> TryOpenMilestone(int index);
    // Whether the player can claim a mission or open a chest.
    bool HasPendingRewards() const { return HasUnclaimedCompletedMission() || HasReadyMilestone(); }

    Event<> OnStateChanged;  // also raised with each of the events below
    Event<const std::string&> OnMissionProgressChanged;
    Event<const std::string&> OnMissionReadyToClaim;  // once for each mission
    Event<const std::string&> OnMissionClaimed;
    Event<int> OnMilestoneReady;
    Event<int> OnMilestoneOpened;
    Event<> OnDayRolled;
    Event<> OnPtsChanged;  // also with a new day

    // For the debug tools.
    void CompleteAllMissionsForDebug();
    void DebugSimulateMissionReadyToClaim(std::string id = {});
    void CleanUp() { RollNewDay(); }

private:
    using Day = std::shared_ptr<DailyMissionsState>;

    void RollNewDay();
    void ReplaceRemovedMissions();
    std::vector<const DailyMissionDefinition*> DrawMissions() const;
    std::vector<const DailyMissionDefinition*> DrawByPoints(Random& random) const;
    static MilestoneRolledReward Fill(const MilestonePool& chest);

    void RaiseMissionReadyToClaim(const std::string& id);
    template <class NewAmount>
    bool Advance(const Day& day, NewAmount newAmount);
    void CountOtherMission(const Day& day);
    void Save();

    DailyMissionsConfig _config;
    AnalyticsManager& _analytics;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    // Replaced when a new day starts. Code that raises events holds on to the day it started with.
    Day _day;
    bool _isUnsaved = false;
};
