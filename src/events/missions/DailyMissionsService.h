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

// One day of missions, as the device keeps it.
struct DailyMissionsState {
    std::string dateIso;  // by the device's clock
    int pts = 0;
    std::vector<MissionProgress> missions;
    std::vector<MilestoneRolledReward> milestones;  // in the order of the configured chests

    RECORD(DailyMissionsState, (dateIso, "DateIso"), (pts, "Pts"), (missions, "Missions"),
           (milestones, "Milestones"))
};

// Ten small goals a day, the points that they bring, and the chests that the points open. A day lasts until
// midnight by the device's clock; whatever is reported after that begins the next one, and what wasn't
// claimed is gone.
class DailyMissionsService final {
public:
    static constexpr int MaxPoints = 100;

    DailyMissionsService(DailyMissionsConfig config, AnalyticsManager& analytics, RewardService& rewards,
                         RewardHandler& rewardHandler);

    // Begins a new day if there is one.
    void EnsureRolledForToday();
    static std::string Today();  // "2024-05-31"
    static TimeSpan TimeUntilReset();

    // Something has happened that missions of this kind count.
    void ReportProgress(DailyMissionType type, std::int64_t amount = 1,
                        const DailyMissionDetail& detail = {});
    // A record: progress never falls.
    void ReportAbsoluteProgress(DailyMissionType type, std::int64_t value);
    void ReportReachedLevel(int level);
    // Reports are written with the next claim, or when somebody asks for it.
    void FlushSave();

    const DailyMissionsConfig& Config() const { return _config; }
    const std::vector<MissionProgress>& Missions() const { return _day->missions; }
    int Points() const { return _day->pts; }
    bool IsReadyToClaim(const MissionProgress& mission) const;
    bool HasUnclaimedCompletedMission() const;
    // False when there is nothing to claim.
    bool TryClaim(const std::string& missionId);

    int ChestCount() const { return int(_day->milestones.size()); }
    int ChestPoints(int index) const { return _day->milestones.at(std::size_t(index)).ptsThreshold; }
    bool IsChestReady(int index) const;
    bool IsChestOpened(int index) const;
    std::vector<RewardId> RewardsIn(int chest) const;
    // Pays what is in it, and tells what that was. Nothing when it can't be opened.
    std::optional<Rewards> TryOpenChest(int index);

    Event<> OnStateChanged;  // anything below, too
    Event<const std::string&> OnMissionProgressChanged;
    Event<const std::string&> OnMissionReadyToClaim;  // once for each mission
    Event<const std::string&> OnMissionClaimed;
    Event<int> OnChestReady;
    Event<int> OnChestOpened;
    Event<> OnDayRolled;

    // For developers.
    void CompleteAllMissions();
    void SimulateReadyMission(std::string id = {});
    void CleanUp() { RollNewDay(); }

private:
    using Day = std::shared_ptr<DailyMissionsState>;

    void RollNewDay();
    std::vector<const DailyMissionDefinition*> DrawMissions() const;
    std::vector<const DailyMissionDefinition*> DrawByPoints(Random& random) const;
    static MilestoneRolledReward Fill(const DailyMissionsChest& chest);

    template <class NewAmount>
    bool Advance(const Day& day, NewAmount newAmount);
    void CountOtherMission(const Day& day);
    void Save();

    DailyMissionsConfig _config;
    AnalyticsManager& _analytics;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    // Replaced at midnight. Who raises events keeps the day that he began with.
    Day _day;
    bool _isUnsaved = false;
};
