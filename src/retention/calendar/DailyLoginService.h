#pragma once

#include "engine/core/Event.h"
#include "framework/records/Record.h"
#include "framework/storage/IStorage.h"
#include "framework/time/DateTime.h"
#include "retention/calendar/DailyLoginConfig.h"
#include "rewards/RewardHandler.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class IAnalytics;
class ITimeProvider;
class RewardService;
class StatsService;
class StorageFactory;

// Persistent state of the calendar. Times and dates are ticks of the game's clock; 0 means never.
struct DailyLoginState {
    int cycleNumber = 0;  // counts from 1; 0 before first use
    DailyLoginMode mode = DailyLoginMode::Ftue;
    std::int64_t cycleStart = 0;  // time of the cycle's first claim
    std::vector<std::string> cycleRewardIds, cycleMilestoneRewardIds;
    int collectedCards = 0;
    std::int64_t lastClaimDate = 0, firstClaimDate = 0;
    std::int64_t recoveryUnlockedDate = 0;
    std::vector<int> claimedMilestones;  // by threshold
    int lastShownMilestoneProgress = 0;
    int recoveryPopupsShownThisCycle = 0;
    std::int64_t lapseReportedDate = 0, openedDate = 0;

    RECORD(DailyLoginState, (cycleNumber, "CycleNumber"), (mode, "Mode"), (cycleStart, "CycleStartTicks"),
           (cycleRewardIds, "CycleRewardIds"), (cycleMilestoneRewardIds, "CycleMilestoneRewardIds"),
           (collectedCards, "CollectedCards"), (lastClaimDate, "LastClaimDateTicks"),
           (firstClaimDate, "FirstClaimDateTicks"), (recoveryUnlockedDate, "RecoveryUnlockedDateTicks"),
           (claimedMilestones, "ClaimedMilestones"),
           (lastShownMilestoneProgress, "LastShownMilestoneProgress"),
           (recoveryPopupsShownThisCycle, "RecoveryPopupsShownThisCycle"),
           (lapseReportedDate, "LapseReportedDateTicks"), (openedDate, "AutoOpenDateTicks"))
};

enum class DailyCardState {
    Collected,
    CurrentClaimable,
    CurrentLocked,  // the next card, because a day was missed
    Locked,
};

struct DailyLoginSnapshot {
    struct Milestone {
        int threshold;
        bool isClaimed;
    };

    bool isEnabled = false;
    bool claim2xEnabled = false;
    DailyLoginAutoOpenMode autoOpenMode = DailyLoginAutoOpenMode::Disabled;
    bool hasEverClaimed = false;
    bool wasOpenedToday = false;

    DailyLoginMode mode = DailyLoginMode::Ftue;
    int cycleNumber = 0;
    bool isCycleStarted = false;
    TimeSpan timeUntilReset{};

    std::vector<CardRewardEntry> cards;
    std::vector<std::string> cycleRewardIds;  // drawn for the cards
    int collectedCards = 0;
    int daysSinceLastClaim = 0;  // the largest int before the first claim of a cycle
    bool isNextCardClaimable = false;
    bool isLapsePending = false;  // the next card is locked because a day was missed
    int recoveryPopupsShownThisCycle = 0;
    std::vector<Milestone> milestones;
    int lastShownMilestoneProgress = 0;

    int CycleLength() const { return int(cards.size()); }
    int NextCard() const { return collectedCards + 1; }
    bool IsComplete() const { return collectedCards >= CycleLength(); }  // the next card is in the next cycle
    DailyCardState GetCardState(int card) const;
    // Cards count from 1. Empty if there is no such card.
    std::string GetCardRewardId(int card) const;
    std::string NextCardRewardId() const { return GetCardRewardId(NextCard()); }
    int MaxMilestoneThreshold() const { return milestones.empty() ? 0 : milestones.back().threshold; }
    bool HasReachedMilestone() const;  // reached but not claimed yet
    // Whether something needs the player's attention.
    bool HasActionableReward() const {
        return isEnabled && (isLapsePending || isNextCardClaimable || HasReachedMilestone());
    }
};

// One card a day, in cycles as long as the number of cards, with milestones for collected cards. A missed day
// can lock the next card until the player saves the streak or starts again.
//
// Claims are only recorded here: the caller must grant the returned rewards.
class DailyLoginService final {
public:
    DailyLoginService(DailyLoginConfigSource& configs, StorageFactory& storages, ITimeProvider& time,
                      RewardService& rewards, IAnalytics& analytics, const StatsService& stats);

    Event<> OnStateChanged;

    DailyLoginSnapshot Read();
    // Rewards of the current cycle. Cards count from 1.
    Rewards GetCardRewards(int card);
    Rewards GetMilestoneRewards(int threshold);

    // Returns nothing if the next card can't be claimed.
    Rewards ClaimDayReward(bool isDoubled);
    // Claims all reached milestones.
    Rewards ClaimMilestoneReward(bool isDoubled = false);

    // Unlocks the next card for today despite the missed day.
    void UnlockRecovery();
    // Starts the cycle again from its first card.
    void ResetCycle();

    void MarkAutoOpenedToday();
    void MarkMilestoneProgressShown();
    int IncrementRecoveryPopupsShown();  // returns their number in this cycle

private:
    struct Now;

    void Refresh();
    template <class Entry>
    bool Draw(const std::vector<Entry>& entries, std::vector<std::string>& ids) const;
    bool Prepare(DailyLoginState& state);
    bool CorrectTimes(DailyLoginState& state, const Now& now);
    bool TryRollOver(DailyLoginState& state, const Now& now);
    bool ReportLapse(DailyLoginState& state, const Now& now);
    void ReportCycleEnd(const DailyLoginState& state);
    void ResetProgress(DailyLoginState& state);

    int LengthOf(const DailyLoginState& state) { return int(_configs.Of(state.mode).cards.size()); }
    bool IsLapsePending(const DailyLoginState& state, const Now& now);
    bool IsNextCardClaimable(const DailyLoginState& state, const Now& now);
    Rewards Resolve(const std::string& rewardId, bool isDoubled = false) const;
    void Commit();

    DailyLoginConfigSource& _configs;
    std::unique_ptr<IStorage<DailyLoginState>> _storage;
    ITimeProvider& _time;
    RewardService& _rewards;
    IAnalytics& _analytics;
    const StatsService& _stats;
};
