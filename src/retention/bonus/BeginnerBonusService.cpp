/*
 * Works out the state of the bonus each time it is asked, from the level number, the clock and a
 * small stored record. The record holds only whether and when the bonus started and whether it was
 * collected. StartIfUnlocked has to write the start before State reports anything but Off, and
 * Collect closes the bonus for good.
 */
#include "retention/bonus/BeginnerBonusService.h"

#include "framework/analytics/IAnalytics.h"
#include "framework/app/StatsService.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"

#include <algorithm>

BeginnerBonusService::BeginnerBonusService(IConfigProvider<BeginnerBonusConfig>& config,
                                           IFeaturesModel& features, ILevelProgressionService& levels,
                                           RewardService& rewards, ITimeProvider& time, IAnalytics& analytics,
                                           StorageFactory& storages, const StatsService& stats)
    : _configs(config),
      _features(features),
      _levels(levels),
      _rewards(rewards),
      _time(time),
      _analytics(analytics),
      _stats(stats),
      _record(storages.Create("beginner_bonus", BeginnerBonusStateData())) {}

const BeginnerBonusConfig& BeginnerBonusService::Config() const {
    static const BeginnerBonusConfig none{.targetNumberOfGames = 0, .duration{}};
    // Only a configuration that was found is kept; until then each call asks again.
    if (!_config) _config = _configs.GetConfig();
    return _config ? *_config : none;
}

DateTime BeginnerBonusService::StartTime() const {
    return DateTime(_record->Load().startTimeTicks, DateTime::Kind::Local);
}

void BeginnerBonusService::StartIfUnlocked() {
    // Started on a date that is long past, it would be over as soon as the date is corrected.
    if (!_features.IsOpen(FeatureIds::BeginnerBonus) || _stats.IsBeforeInstall()) return;
    BeginnerBonusStateData& record = _record->Load();
    const DateTime now = _time.Now();
    // A start that lies ahead of the current time means the clock was set back since. The period
    // then begins again from now, but the start event isn't sent a second time.
    if (record.started && StartTime() <= now) return;
    const bool isNew = !std::exchange(record.started, true);
    record.startTimeTicks = now.Ticks();
    _record->Save(record);
    if (isNew) _analytics.LogEvent("beginner_bonus_start", {{"level_goal", Config().targetNumberOfGames}});
}

BeginnerBonusState BeginnerBonusService::State() const {
    const auto feature = _features.GetFeature(FeatureIds::BeginnerBonus);
    const BeginnerBonusStateData& record = _record->Load();
    // Asks only whether the feature is enabled, while starting needs it to be open.
    if (!feature || !feature.Value().isEnabled || !record.started || record.rewardCollected) return {};

    const BeginnerBonusConfig& config = Config();
    const int goal = config.targetNumberOfGames;
    // The current level isn't won yet: level 8 means 7 wins, which is 0.35 of a goal of 20.
    const float won = float(std::max(_levels.GetCurrentLevelNumber() - 1, 0));
    const float progress = goal > 0 ? std::min(won / float(goal), 1.0f) : 0;
    // Checked before the time, so a late win still earns the main reward.
    if (progress >= 1) return {BeginnerBonusState::RewardReady, 1, config.rewardId};
    // Parts of a minute don't count. With exactly nothing left the bonus has failed.
    const TimeSpan duration = std::chrono::floor<std::chrono::minutes>(config.duration);
    const TimeSpan remaining = StartTime() + duration - _time.Now();
    if (remaining > TimeSpan::zero())
        return {BeginnerBonusState::Running, progress, config.rewardId, remaining};
    return {BeginnerBonusState::Failed, progress,
            config.failedRewardId ? config.failedRewardId : config.rewardId};
}

Rewards BeginnerBonusService::Collect() {
    const BeginnerBonusState state = State();
    if (!state.IsCollectable()) return {};
    auto rewards = _rewards.GetRewardsOrNone(state.reward);
    // Checked before the record changes, so an empty reward doesn't use up the bonus.
    if (rewards.empty()) {
        Log::Error("[BeginnerBonus] There is nothing in the reward \"{}\"", state.reward.ToString());
        return {};
    }
    BeginnerBonusStateData record = _record->Load();
    // Saved before the rewards are returned, so a second call finds the state Off and gets
    // nothing. The event below uses the state from before this change.
    record.rewardCollected = true;
    _record->Save(record);
    // Runs up to the moment of collecting, not of winning.
    const auto spent = std::chrono::duration_cast<std::chrono::seconds>(_time.Now() - StartTime());
    _analytics.LogEvent("beginner_bonus_end", {{"progress", Json::ShortestDouble(state.progress)},
                                               {"time_spent_seconds", std::int64_t(spent.count())}});
    return rewards;
}
