/*
 * Hands out a row of gifts one at a time, with _taken serving as both the number taken and the
 * index of the next one. Opening home or the win screen asks for a new round through Renew, and so
 * does Tick while home stays open. TakeNextAsync waits for the gift's ad if it needs one, then
 * starts the claim, moves the count on and reports to analytics and missions.
 */
#include "retention/pack/DailyRewardService.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "retention/pack/DailyRewardViews.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "screens/home/HomeScreen.h"
#include "screens/win/LevelCompleteScreen.h"
#include "ui-framework/navigation/NavigationTree.h"

DailyRewardService::DailyRewardService(LiveOpsPackRewardConfigProvider& config, AdsManager& ads,
                                       AnalyticsManager& analytics, RewardService& rewards,
                                       RewardClaimFlow& claims, DailyMissionsService& missions,
                                       ILevelProgressionService& levels, NavigationTree& navigation)
    : _config(config),
      _ads(ads),
      _analytics(analytics),
      _rewards(rewards),
      _claims(claims),
      _missions(missions),
      _levels(levels),
      _navigation(navigation) {}

void DailyRewardService::Initialize() {
    Listen(_navigation.OnOpened, [this](const std::string& view) {
        if (view == HomeViewId || view == LevelCompleteViewId) Renew();
    });
}

// Also renews the gifts while home is open, but not below the open popup: an ad may be playing for one of the
// old gifts.
void DailyRewardService::Tick() {
    if (_taken.IsOver() && _navigation.IsOpen(HomeViewId) && !_navigation.IsOpen(PackRewardViewId)) Renew();
}

void DailyRewardService::Renew() {
    const auto config = _config.GetConfig();
    // Falls back to 24 hours without a config. The floor drops fractions, so a cooldown of 90.5 s
    // becomes 90 s.
    _taken.Renew(0, std::chrono::floor<std::chrono::seconds>(config ? config.Value().cooldown : 24h));
}

Task<> DailyRewardService::TakeNextAsync(glm::vec2 from) {
    const int index = _taken.Get();
    const auto config = _config.GetConfig();
    // With three packs, indexes 0 to 2 can be taken; at 3 the call ends without an ad or a reward.
    if (!config || index >= int(config.Value().packs.size())) co_return;
    // Copied before the ad, so that the gift chosen here is the one granted after the wait.
    const PackRewardSlotValues gift = config.Value().packs[std::size_t(index)];
    if (!gift.isFree && !co_await _ads.ShowRewardedAd(PlacementOf(index))) co_return;

    // The claim isn't awaited, so the count below moves on at once. A gift without a reward id
    // still counts as taken.
    if (gift.rewardId) _claims.ClaimAsync(_rewards.GetRewardsOrNone(gift.rewardId), {.from = from}).Forget();
    _analytics.SendDailyRewardEvent(AnalyticEvents::DailyReward, index, _levels.GetCurrentLevelNumber());
    _taken.Set(index + 1);
    _missions.ReportProgress(DailyMissionType::ClaimDailyReward);
    // Sends the total of this round, not a step: the gift at index 2 reports 3.
    _missions.ReportAbsoluteProgress(DailyMissionType::ClaimDailyRewardStreakDays, index + 1);
}
