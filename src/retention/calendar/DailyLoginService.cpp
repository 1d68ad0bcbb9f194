/*
 * Keeps the player's progress through cycles of reward cards and pays cards and milestones. Read()
 * and the claiming methods first call Refresh(), which repairs the stored state, ends an expired
 * cycle and reports a lapsed streak. Two kinds of time are used: a cycle runs from the exact
 * moment of its first claim, while claims and lapses are counted in calendar dates. Claims change
 * the stored state, save it and return the rewards, which the caller has to grant. Commit() saves
 * before it tells the listeners.
 */
#include "retention/calendar/DailyLoginService.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Random.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/app/StatsService.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/rewards/RewardService.h"

#include <algorithm>
#include <limits>

// The distance to a date that isn't set. Being the largest number, it passes each test for a
// minimum of days.
constexpr int Never = std::numeric_limits<int>::max();

// Takes the clock once, so that the moment and the date can't fall on different sides of midnight.
struct DailyLoginService::Now {
    explicit Now(const ITimeProvider& time) : moment(time.Now()), today(moment.Date().Ticks()) {}

    // Counts changes of date and not periods of 24 hours: from 23:59 to 00:01 is one day. A date
    // in the future gives a negative number, and 0 means that no date is set.
    int DaysSince(std::int64_t date) const {
        return date ? int((today - DateTime(date).Ticks()) / DateTime::TicksPerDay) : Never;
    }

    DateTime moment;
    std::int64_t today;
};

static std::string NameOf(DailyLoginMode mode) {
    return mode == DailyLoginMode::Ftue ? "ftue" : "regular_7d";
}

static RewardInfo Doubled(RewardInfo reward) {
    // The product is computed in 64 bits, so that doubling 1.5 billion can't overflow before
    // ClampedCount narrows it.
    std::visit([](auto& each) { each.amount = ClampedCount(2 * std::int64_t(each.amount)); }, reward);
    return reward;
}

// The next card has three possible states: claimable, locked by a lapse, or simply locked until
// the date changes. Cards before it are collected, those after it locked.
DailyCardState DailyLoginSnapshot::GetCardState(int card) const {
    if (card <= collectedCards) return DailyCardState::Collected;
    if (card > NextCard()) return DailyCardState::Locked;
    if (isNextCardClaimable) return DailyCardState::CurrentClaimable;
    return isLapsePending ? DailyCardState::CurrentLocked : DailyCardState::Locked;
}

std::string DailyLoginSnapshot::GetCardRewardId(int card) const {
    // Cards count from 1. One outside the cycle gets an empty id, which Resolve() turns into no
    // rewards.
    return card >= 1 && card <= int(cycleRewardIds.size()) ? cycleRewardIds[std::size_t(card - 1)] : "";
}

// A reached milestone can stay unclaimed if its reward couldn't be resolved.
bool DailyLoginSnapshot::HasReachedMilestone() const {
    return std::ranges::any_of(milestones, [this](const Milestone& each) {
        return !each.isClaimed && each.threshold <= collectedCards;
    });
}

DailyLoginService::DailyLoginService(DailyLoginConfigSource& configs, StorageFactory& storages,
                                     ITimeProvider& time, RewardService& rewards, IAnalytics& analytics,
                                     const StatsService& stats)
    : _configs(configs),
      _storage(storages.Create("daily_login", DailyLoginState())),
      _time(time),
      _rewards(rewards),
      _analytics(analytics),
      _stats(stats) {}

void DailyLoginService::Refresh() {
    if (!_configs.IsEnabled()) return;
    DailyLoginState& state = _storage->Load();
    // Otherwise a damaged count would close the calendar for good: only a started cycle ends.
    state.collectedCards = state.cycleStart ? std::max(state.collectedCards, 0) : 0;
    const Now now(_time);
    // The order matters. Prepare() sets up the mode and rewards, dates are corrected before they
    // are compared, and an expired cycle is replaced before a lapse is looked for, so it isn't
    // reported as one. Separate variables make sure that every step runs, whatever the others
    // return.
    const bool isPrepared = Prepare(state);
    const bool isCorrected = CorrectTimes(state, now);
    const bool isNewCycle = TryRollOver(state, now);
    const bool isLapseReported = ReportLapse(state, now);
    if (isPrepared || isCorrected || isNewCycle || isLapseReported) _storage->Save(state);
    // Comes after saving, since listeners may call Read() and so return here. The new cycle hasn't
    // started and can't expire, so that doesn't repeat the event.
    if (isNewCycle) OnStateChanged();
}

// Setting the clock back gains nothing: the next card stays locked until the date catches up. Clamping limits
// that wait to the length of a cycle.
bool DailyLoginService::CorrectTimes(DailyLoginState& state, const Now& now) {
    // A clock before the install date is plainly wrong, so the stored dates aren't adapted to it.
    if (now.moment < _stats.InstallDate()) return false;
    const TimeSpan cycle = LengthOf(state) * 24h;
    const auto correct = [](std::int64_t& ticks, std::int64_t latest) {
        return std::exchange(ticks, std::min(ticks, latest)) != ticks;
    };
    // With a cycle of 7 days, a start stored 30 days ahead is pulled back to 7 days ahead. Dates
    // in the past stay as they are.
    const bool isStartCorrected = correct(state.cycleStart, now.moment.Ticks() + cycle.count());
    // The call stands before `||`, so the claim date is corrected even if the start already was.
    return correct(state.lastClaimDate, now.today + cycle.count()) || isStartCorrected;
}

// Fills `ids` with one reward per entry. Earlier draws are kept, unless their reward no longer exists.
template <class Entry>
bool DailyLoginService::Draw(const std::vector<Entry>& entries, std::vector<std::string>& ids) const {
    // Entries and ids belong together by index. If their number differs, the old draws can't be
    // matched, and all of them are drawn again.
    bool hasChanged = ids.size() != entries.size();
    if (hasChanged) ids.assign(entries.size(), {});
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const auto& pool = entries[i].rewardIds;
        // An id is kept if its pool still lists it or if it still resolves to a reward. A new slot
        // is empty and resolves to nothing, so it gets a draw. An entry with an empty pool has
        // nothing to draw from.
        if (pool.empty() || std::ranges::count(pool, ids[i]) > 0 || !Resolve(ids[i]).empty()) continue;
        ids[i] = Random::Get().Pick(pool);
        hasChanged = true;
    }
    return hasChanged;
}

bool DailyLoginService::Prepare(DailyLoginState& state) {
    // Number 0 marks a state that was never set up. The mode must be chosen before
    // ResetProgress(), which draws from that mode's cards.
    if (state.cycleNumber == 0) {
        state.cycleNumber = 1;
        state.mode = _configs.Global().ftueEnabled ? DailyLoginMode::Ftue : DailyLoginMode::Regular7d;
        ResetProgress(state);
        return true;
    }
    const DailyLoginModeConfig& config = _configs.Of(state.mode);
    // The first result is stored so that both lists are checked, even if the cards have changed.
    const bool hasNewCards = Draw(config.cards, state.cycleRewardIds);
    return Draw(config.milestones, state.cycleMilestoneRewardIds) || hasNewCards;
}

// The end is at the same time of day as the first claim and not at midnight: a start on Monday at
// 15:00 with 7 cards ends the next Monday at 15:00.
static DateTime EndOf(const DailyLoginState& state, int length, DateTime::Kind kind) {
    return DateTime(state.cycleStart, kind) + length * 24h;
}

bool DailyLoginService::TryRollOver(DailyLoginState& state, const Now& now) {
    // A cycle without a claim has no start and never expires. However long the player was away,
    // there is thus one rollover, and the new cycle waits for its first claim.
    if (!state.cycleStart || now.moment < EndOf(state, LengthOf(state), now.moment.GetKind())) return false;
    // Must come first, because it reads the progress and the mode that the next lines replace.
    ReportCycleEnd(state);
    state.recoveryPopupsShownThisCycle = 0;
    CountUp(state.cycleNumber);
    // Only the very first cycle can be Ftue. Each rollover leads to the regular one.
    state.mode = DailyLoginMode::Regular7d;
    ResetProgress(state);
    return true;
}

void DailyLoginService::ReportCycleEnd(const DailyLoginState& state) {
    const auto& milestones = _configs.Of(state.mode).milestones;
    for (std::size_t i = 0; i < milestones.size(); ++i) {
        // With a threshold of 6 and 4 collected cards, 2 are missing. Milestones that were reached
        // but not paid have nothing missing and aren't reported.
        const int missing = milestones[i].threshold - state.collectedCards;
        if (missing > 0 && !std::ranges::count(state.claimedMilestones, milestones[i].threshold))
            _analytics.LogEvent("milestone_missed_at_reset", {{"milestone_number", int(i) + 1},
                                                              {"threshold_cards", milestones[i].threshold},
                                                              {"cards_short", missing}});
    }
    _analytics.LogEvent("daily_rewards_cycle_ended",
                        {{"cycle_number", state.cycleNumber},
                         {"days_collected", state.collectedCards},
                         {"days_missed_unrecovered", std::max(LengthOf(state) - state.collectedCards, 0)},
                         {"milestones_auto_collected", int(state.claimedMilestones.size())}});
}

// Expects `state.mode` to be set already. The cycle number, the first claim and the count of
// recovery popups are left alone, as TryRollOver() and ResetCycle() treat them differently.
void DailyLoginService::ResetProgress(DailyLoginState& state) {
    state.collectedCards = state.lastShownMilestoneProgress = 0;
    state.cycleStart = state.lastClaimDate = state.recoveryUnlockedDate = state.lapseReportedDate = 0;
    state.claimedMilestones.clear();
    // Without clearing, Draw() would keep the rewards of the previous cycle.
    state.cycleRewardIds.clear();
    state.cycleMilestoneRewardIds.clear();
    const DailyLoginModeConfig& config = _configs.Of(state.mode);
    Draw(config.cards, state.cycleRewardIds);
    Draw(config.milestones, state.cycleMilestoneRewardIds);
}

bool DailyLoginService::ReportLapse(DailyLoginState& state, const Now& now) {
    // The stored date limits the event to one a day, though Refresh() runs at each read.
    if (state.lapseReportedDate == now.today || !IsLapsePending(state, now)) return false;
    state.lapseReportedDate = now.today;
    // Counts full periods of 24 hours since the start, beginning with 1: 49 hours after the first
    // claim it is day 3.
    const std::int64_t dayOfCycle = (now.moment.Ticks() - state.cycleStart) / DateTime::TicksPerDay + 1;
    _analytics.LogEvent("card_lapse_detected", {{"n_state", state.collectedCards},
                                                {"days_since_last_claim", now.DaysSince(state.lastClaimDate)},
                                                {"timer_day_current", dayOfCycle}});
    return true;
}

// A claim on Monday leaves Tuesday for the next one. From Wednesday on, two dates later, the
// streak counts as lapsed. Unlocking lifts this for the current date only. Before the first card
// and after the last there is nothing to lose, and without recovery missed days have no effect.
bool DailyLoginService::IsLapsePending(const DailyLoginState& state, const Now& now) {
    return _configs.Global().recoveryEnabled && state.cycleStart && state.collectedCards > 0 &&
           state.collectedCards < LengthOf(state) && now.DaysSince(state.lastClaimDate) >= 2 &&
           state.recoveryUnlockedDate != now.today;
}

// One card per date. A last claim in the future, as after setting the clock back, gives a negative
// distance and keeps the card locked. With no collected cards the distance doesn't matter.
bool DailyLoginService::IsNextCardClaimable(const DailyLoginState& state, const Now& now) {
    return state.collectedCards < LengthOf(state) && state.lastClaimDate != now.today &&
           (state.collectedCards == 0 || now.DaysSince(state.lastClaimDate) >= 1) &&
           !IsLapsePending(state, now);
}

// Not a pure read: Refresh() may save the state, log events and call the listeners.
DailyLoginSnapshot DailyLoginService::Read() {
    Refresh();
    const DailyLoginState& state = _storage->Load();
    const DailyLoginConfig global = _configs.Global();
    const Now now(_time);
    const int length = LengthOf(state);
    DailyLoginSnapshot snapshot{.isEnabled = _configs.IsEnabled(),
                                .claim2xEnabled = global.claim2xEnabled,
                                .autoOpenMode = global.autoOpenMode,
                                .hasEverClaimed = state.firstClaimDate != 0,
                                .wasOpenedToday = state.openedDate == now.today,
                                .mode = state.mode,
                                .cycleNumber = state.cycleNumber,
                                .isCycleStarted = state.cycleStart != 0,
                                .timeUntilReset = length * 24h,
                                .cards = _configs.Of(state.mode).cards,
                                .cycleRewardIds = state.cycleRewardIds,
                                .collectedCards = state.collectedCards,
                                .daysSinceLastClaim = now.DaysSince(state.lastClaimDate),
                                .recoveryPopupsShownThisCycle = state.recoveryPopupsShownThisCycle,
                                .lastShownMilestoneProgress = state.lastShownMilestoneProgress};
    // A cycle that hasn't started reports its full length. A running one reports what is left,
    // never less than zero.
    if (snapshot.isCycleStarted)
        snapshot.timeUntilReset =
            std::max(EndOf(state, length, now.moment.GetKind()) - now.moment, TimeSpan{});
    // A disabled calendar offers neither a claim nor a lapse, whatever the stored state says.
    if (snapshot.isEnabled) {
        snapshot.isLapsePending = IsLapsePending(state, now);
        snapshot.isNextCardClaimable = IsNextCardClaimable(state, now);
    }
    for (const MilestoneEntry& milestone : _configs.Of(state.mode).milestones)
        snapshot.milestones.push_back(
            {milestone.threshold, std::ranges::count(state.claimedMilestones, milestone.threshold) > 0});
    return snapshot;
}

Rewards DailyLoginService::Resolve(const std::string& rewardId, bool isDoubled) const {
    // Returns before the lookup, so an empty id isn't reported as missing from the config.
    if (rewardId.empty()) return {};
    Rewards rewards = _rewards.GetRewardsOrNone(
        RewardId(rewardId), "[DailyLogin] Reward id '{}' is not in the rewards config; resolving as empty.");
    if (isDoubled) std::ranges::transform(rewards, rewards.begin(), Doubled);
    return rewards;
}

Rewards DailyLoginService::GetCardRewards(int card) {
    return Resolve(Read().GetCardRewardId(card));
}

Rewards DailyLoginService::GetMilestoneRewards(int threshold) {
    Refresh();
    const DailyLoginState& state = _storage->Load();
    const auto& milestones = _configs.Of(state.mode).milestones;
    // An unknown threshold gives the index past the end, which the check below turns into no
    // rewards.
    const auto index = std::size_t(std::ranges::find(milestones, threshold, &MilestoneEntry::threshold) -
                                   milestones.begin());
    return index < std::min(milestones.size(), state.cycleMilestoneRewardIds.size())
               ? Resolve(state.cycleMilestoneRewardIds[index])
               : Rewards();
}

Rewards DailyLoginService::ClaimDayReward(bool isDoubled) {
    if (!_configs.IsEnabled()) return {};
    Refresh();
    DailyLoginState& state = _storage->Load();
    const Now now(_time);
    if (!IsNextCardClaimable(state, now)) return {};
    // The number of collected cards is also the index of the next one: after 2 cards, index 2 is
    // the third.
    const std::string id = state.cycleRewardIds.at(std::size_t(state.collectedCards));
    Rewards rewards = Resolve(id, isDoubled);
    // Checked before anything changes, so a reward that can't be resolved doesn't use up the card
    // or the day.
    if (rewards.empty()) return {};

    // The first card starts the cycle's clock, so its time doesn't run while the player hasn't
    // begun.
    if (!state.cycleStart) {
        state.cycleStart = now.moment.Ticks();
        _analytics.LogEvent("daily_rewards_cycle_started",
                            {{"cycle_number", state.cycleNumber}, {"calendar_mode", NameOf(state.mode)}});
    }
    ++state.collectedCards;
    state.lastClaimDate = now.today;
    if (!state.firstClaimDate) state.firstClaimDate = now.today;
    // The unlock has served its purpose, and the new claim date now keeps the streak.
    state.recoveryUnlockedDate = 0;
    _analytics.LogEvent("card_collected", {{"day", state.collectedCards},
                                           {"cycle_number", state.cycleNumber},
                                           {"reward_id", id},
                                           {"doubled", isDoubled}});
    Commit();
    return rewards;
}

// Pays all milestones that are due, possibly several at once. With thresholds 2, 4, 6 and 7, 4
// collected cards and 2 already claimed, it pays only 4.
Rewards DailyLoginService::ClaimMilestoneReward(bool isDoubled) {
    if (!_configs.IsEnabled()) return {};
    Refresh();
    DailyLoginState& state = _storage->Load();
    const auto& milestones = _configs.Of(state.mode).milestones;
    Rewards all;
    for (std::size_t i = 0; i < milestones.size(); ++i) {
        const int threshold = milestones[i].threshold;
        if (threshold > state.collectedCards || std::ranges::count(state.claimedMilestones, threshold))
            continue;
        const std::string& id = state.cycleMilestoneRewardIds.at(i);
        const Rewards rewards = Resolve(id, isDoubled);
        // The milestone stays unclaimed, so a later call tries it again, for instance after the
        // config has changed.
        if (rewards.empty()) continue;
        state.claimedMilestones.push_back(threshold);
        all.insert(all.end(), rewards.begin(), rewards.end());
        _analytics.LogEvent("milestone_auto_collected",
                            {{"milestone_number", int(i) + 1}, {"threshold", threshold}, {"reward_id", id}});
    }
    // Nothing was paid, so there is nothing to save. It also keeps the event below from being
    // logged again once all milestones are claimed.
    if (all.empty()) return all;
    const bool hasAll = std::ranges::all_of(milestones, [&](const MilestoneEntry& each) {
        return std::ranges::count(state.claimedMilestones, each.threshold) > 0;
    });
    if (hasAll)
        _analytics.LogEvent("milestone_cycle_all_collected",
                            {{"cycle_number", state.cycleNumber}, {"calendar_mode", NameOf(state.mode)}});
    Commit();
    return all;
}

static std::vector<AnalyticsParameter> StreakOf(const DailyLoginState& state, int daysSinceLastClaim) {
    return {{"n_state", state.collectedCards},
            {"days_since_last_claim", daysSinceLastClaim},
            {"cycle_number", state.cycleNumber}};
}

// Stores a date and not a flag, so an unlock that isn't followed by a claim expires at midnight.
void DailyLoginService::UnlockRecovery() {
    DailyLoginState& state = _storage->Load();
    const Now now(_time);
    _analytics.LogEvent("streak_saved", StreakOf(state, now.DaysSince(state.lastClaimDate)));
    state.recoveryUnlockedDate = now.today;
    Commit();
}

void DailyLoginService::ResetCycle() {
    DailyLoginState& state = _storage->Load();
    // The event needs the old progress and is logged before the reset. The new attempt keeps the
    // cycle's number and mode but draws new rewards, and its first card can be claimed on the same
    // day.
    if (state.collectedCards > 0)
        _analytics.LogEvent("streak_missed", StreakOf(state, Now(_time).DaysSince(state.lastClaimDate)));
    ResetProgress(state);
    Commit();
}

void DailyLoginService::MarkAutoOpenedToday() {
    DailyLoginState& state = _storage->Load();
    state.openedDate = Now(_time).today;
    // Saves without calling the listeners, as do the two methods below. Only Commit() and a new
    // cycle notify them.
    _storage->Save(state);
}

void DailyLoginService::MarkMilestoneProgressShown() {
    DailyLoginState& state = _storage->Load();
    // Writes to the storage only if the number has changed, as the popup calls this at every
    // redraw.
    if (std::exchange(state.lastShownMilestoneProgress, state.collectedCards) != state.collectedCards)
        _storage->Save(state);
}

// Returns the count including this popup. It starts again with a rollover but not with
// ResetCycle().
int DailyLoginService::IncrementRecoveryPopupsShown() {
    DailyLoginState& state = _storage->Load();
    CountUp(state.recoveryPopupsShownThisCycle);
    _storage->Save(state);
    return state.recoveryPopupsShownThisCycle;
}

// Load() gives access to the same state that the callers have just changed, so this writes their
// changes. Saving comes first, so that listeners find them stored.
void DailyLoginService::Commit() {
    _storage->Save(_storage->Load());
    OnStateChanged();
}
