/*
 * Runs the daily wheel spins: draws the winning sector, has an ad shown for spins that aren't
 * free, and pays the prize. SpinAsync records the prize as owed and keeps it in _prize until
 * PayPrize grants it, with a multiplier if the popup passes one. Opening home or the win screen
 * pays a prize left over and renews the spins, and Tick does the latter while home stays open.
 */
#include "retention/wheel/LuckyWheelService.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "screens/home/HomeScreen.h"
#include "screens/win/LevelCompleteScreen.h"
#include "ui-framework/navigation/NavigationTree.h"

// Owe and Grant must use the same key, so that paying the prize settles its debt.
constexpr std::string_view PrizeDebt = "wheel_prize";

// A spin wins 26 coins on average, and each sixth one a booster.
LuckyWheelConfig GameLuckyWheel() {
    // The weights add up to 100, so each is a chance in percent while all sectors can win: wheel_3
    // comes up in 31 of 100 spins. If one drops out, the others share its part.
    return {.sectors = {
                {RewardId("wheel_1"), 15},
                {RewardId("wheel_2"), 8},
                {RewardId("wheel_3"), 31},
                {RewardId("wheel_4"), 6},
                {RewardId("wheel_5"), 2},
                {RewardId("wheel_6"), 5},
                {RewardId("wheel_7"), 29},
                {RewardId("wheel_8"), 4},
            }};
}

LuckyWheelService::LuckyWheelService(LuckyWheelConfig config, AdsManager& ads, AnalyticsManager& analytics,
                                     RewardService& rewards, RewardHandler& rewardHandler,
                                     DailyMissionsService& missions, ILevelProgressionService& levels,
                                     NavigationTree& navigation)
    : _config(std::move(config)),
      _ads(ads),
      _analytics(analytics),
      _rewards(rewards),
      _rewardHandler(rewardHandler),
      _missions(missions),
      _levels(levels),
      _navigation(navigation) {}

void LuckyWheelService::Initialize() {
    Listen(_navigation.OnOpened, [this](const std::string& view) {
        if (view != HomeViewId && view != LevelCompleteViewId) return;
        PayPrize();
        _spins.Renew(_config.maxSpins, 24h);
    });
}

// Renews the spins while home is open, for example after a night in the background. Not while the wheel is
// open: an ad may be playing for one of the old spins.
void LuckyWheelService::Tick() {
    if (_spins.IsOver() && _navigation.IsOpen(HomeViewId) && !_navigation.IsOpen(LuckyWheelViewId))
        _spins.Renew(_config.maxSpins, 24h);
}

// Skips sectors without a valid reward.
std::optional<int> LuckyWheelService::DrawSector() const {
    std::vector<float> weights;
    for (const auto& [reward, weight] : _config.sectors) {
        const bool canWin = weight > 0 && !_rewards.GetRewardsOrNone(reward).empty();
        // A sector that can't win gets weight 0 instead of being left out, so that the picked
        // index is still its index in the config.
        weights.push_back(canWin ? weight : 0);
    }
    return Random::Get().PickByWeight(weights);
}

Task<std::optional<int>> LuckyWheelService::SpinAsync() {
    // Drawn before the ad, so nobody watches one when there is no spin left or no sector to win.
    const auto sector = _spins.Get() > 0 ? DrawSector() : std::nullopt;
    // Read before the count goes down: after the first of five spins, 4 no longer equals maxSpins
    // and the event below would be the wrong one.
    const bool isFree = FreeSpinAvailable();
    // Nothing has changed up to here, so an ad that isn't completed costs no spin.
    if (!sector || (!isFree && !co_await _ads.ShowRewardedAd("lucky_wheel"))) co_return std::nullopt;
    // Pays a prize still held from the spin before, which the next line would overwrite.
    PayPrize();
    _prize = _rewards.GetRewardsOrNone(_config.sectors[std::size_t(*sector)].reward);
    // Owed before the spin is taken off, so the count never drops without a record of the prize.
    _rewardHandler.Owe(PrizeDebt, _prize);
    _spins.Set(_spins.Get() - 1);
    _analytics.SendLevelEvent(
        isFree ? AnalyticEvents::LuckyWheelSpin : AnalyticEvents::LuckyWheelSpinRewarded,
        _levels.GetCurrentLevelNumber());
    _missions.ReportProgress(DailyMissionType::SpinLuckyWheel);
    co_return sector;
}

void LuckyWheelService::PayPrize(int multiplier) {
    // Empties _prize before granting, so a second call, such as the one from the popup's
    // OnDispose, finds nothing to pay.
    const Rewards prize = std::exchange(_prize, {});
    if (prize.empty()) return;
    const auto paid = _rewardHandler.Grant(prize, multiplier, PrizeDebt);
    if (!paid) Log::Error("[LuckyWheel] {} can't be paid: {}", Describe(prize), paid.Error());
}
