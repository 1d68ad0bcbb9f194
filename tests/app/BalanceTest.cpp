#include "boosters/BoosterManager.h"
#include "boosters/BoosterViews.h"
#include "core-play/SolverFingers.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/pack/DailyPackService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <map>

namespace {

constexpr int LeastLevels = 100, LevelsPerDay = 10;

// A player with ten levels a day who takes every gift and watches no ads. Uses a booster every so many levels
// as long as it can be paid for: with a charge if there is one, else with coins.
class BoosterUser {
public:
    explicit BoosterUser(int everyLevels) : _everyLevels(everyLevels) {}

    void Play() {
        const int levelsToPlay = std::max(PrintedLevels(), LeastLevels);
        if (PrintedLevels() > 0)
            fmt::print("A booster in every {} levels\nlevel  coins charges  uses\n", _everyLevels);
        while (_run.controller->DisplayLevelNumber() <= levelsToPlay) {
            const int level = _run.controller->DisplayLevelNumber();
            SCOPED_TRACE(fmt::format("level {}", level));
            if (level % LevelsPerDay == 0) Clock::Get().Advance(24 * 3600);
            const std::int64_t coins = Coins();
            const int charges = Charges();
            std::string used;
            ASSERT_NO_FATAL_FAILURE(WinLevel(used));
            const std::int64_t coinsAfterUse = Coins();
            const int chargesAfterUse = Charges();
            ASSERT_TRUE(_run.GoOnAfterWin([this] { TakeGifts(); }));
            _run.stage.Run(2);  // the last rewards are still flying
            if (PrintedLevels() > 0)
                fmt::print("{:5} {:6} {:7}  {:14} wins {:4} coins, {} charges\n", level, coins, charges, used,
                           Coins() - coinsAfterUse, Charges() - chargesAfterUse);
        }
    }

    int wishes = 0, paid = 0, bought = 0;
    std::map<int, std::size_t> mostObjectsAtHome;  // by day, without a restart

private:
    static int PrintedLevels() {
        const char* count = std::getenv("BALANCE");
        return count ? std::atoi(count) : 0;
    }

    std::int64_t Coins() { return _run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins); }
    int Charges() {
        int count = 0;
        for (const BoosterType type : AllBoosters) count += _run.Get<BoosterManager>().GetCount(type);
        return count;
    }

    // Uses the booster before the last drag, where help is wanted most.
    void WinLevel(std::string& used) {
        const auto solution = Solve(*_run.controller->CurrentLevel(), EnoughStates);
        ASSERT_TRUE(solution);
        _run.WaitForBoard();
        const auto& drags = solution->drags;
        for (std::size_t i = 0; i + 1 < drags.size(); ++i) Follow(_run, drags[i]);
        const bool isUnlocked = _run.Get<BoosterManager>().GetAvailability(BoosterType::Magnet).isUnlocked;
        if (isUnlocked && _run.controller->DisplayLevelNumber() % _everyLevels == 0) used = UseBooster();
        Follow(_run, drags.back());
        if (!_run.WaitFor("win", 4)) _run.controller->RaiseLevelCompletedForDebug();
    }

    std::string UseBooster() {
        auto& boosters = _run.Get<BoosterManager>();
        ++wishes;
        std::vector<BoosterType> choices;
        for (const BoosterType type : AllBoosters)
            if (boosters.GetAvailability(type).isUnlocked &&
                (boosters.GetCount(type) > 0 || boosters.CanAfford(type)))
                choices.push_back(type);
        if (choices.empty()) return "can't pay";
        ++paid;
        std::ranges::stable_sort(choices, std::greater(),
                                 [&](BoosterType type) { return boosters.GetCount(type); });
        for (const BoosterType type : choices) {
            const bool isBought = boosters.GetCount(type) == 0;
            Press(type);
            if (!Aim(type)) continue;
            bought += isBought;
            return fmt::format("{}{}", isBought ? "buys " : "", NamesOf(type).term);
        }
        return "finds no use";
    }
    void Press(BoosterType type) {
        Canvas::LayOutAll();
        for (const BoosterButton* button : Scenes::Get().FindAll<BoosterButton>())
            if (button->Type() == type)
                _run.stage.Tap(button->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    }
    bool Aim(BoosterType type) {
        auto& boosters = _run.Get<BoosterManager>();
        std::vector<Cell> targets;
        for (const auto& piece : _run.board->GetLevelModel()->Pieces())
            for (const Cell cell : piece->Footprint()) targets.push_back(piece->Position() + cell);
        for (const auto& ball : _run.controller->CurrentLevelData().balls) targets.push_back(ball.position);
        for (const auto& dispenser : _run.controller->CurrentLevelData().dispensers)
            targets.push_back(dispenser.position);
        for (const Cell cell : targets) {
            if (boosters.Waiting() != type) break;
            _run.stage.Tap(_run.ScreenPosition(glm::vec2(cell)));
        }
        boosters.CancelWaiting();
        return _run.stage.RunUntil([&] { return boosters.CountUses(type) > 0; }, 4);
    }

    // Gifts that the home screen doesn't pay by itself.
    void TakeGifts() {
        std::size_t& most = mostObjectsAtHome[_run.controller->DisplayLevelNumber() / LevelsPerDay];
        most = std::max(most, Scenes::Get().FindAll<UIRect>(true).size());
        const auto has = [this](const FeatureId& feature) {
            const auto found = _run.Get<IFeaturesModel>().GetFeature(feature);
            return found && found.Value().isUnlocked;
        };
        if (auto& calendar = _run.Get<DailyLoginService>(); has(FeatureIds::WeeklyReward))
            for (const Rewards& gifts : {calendar.ClaimCard(false), calendar.ClaimMilestones()})
                _run.Get<RewardHandler>().Grant(gifts);
        if (auto& wheel = _run.Get<LuckyWheelService>(); has(FeatureIds::LuckyWheel) && wheel.IsNextFree()) {
            wheel.SpinAsync().Forget();
            wheel.PayPrize();
        }
        if (auto& pack = _run.Get<DailyPackService>(); has(FeatureIds::DailyPack) && pack.Taken().Get() == 0)
            pack.TakeNextAsync({540, 1170}).Forget();
        if (!has(FeatureIds::DailyMission)) return;
        auto& missions = _run.Get<DailyMissionsService>();
        missions.EnsureRolledForToday();
        while (missions.HasUnclaimedCompletedMission())
            for (const MissionProgress& mission : std::vector(missions.Missions()))
                missions.TryClaim(mission.id);
        for (int chest = 0; chest < missions.ChestCount(); ++chest) missions.TryOpenChest(chest);
    }

    int _everyLevels;
    BoardRun _run;
};

}  // namespace

// The environment variable BALANCE prints balances and winnings for that many levels.
TEST(Balance, ABoosterInEachSecondLevelIsAlwaysPaidFor) {
    BoosterUser player(2);
    ASSERT_NO_FATAL_FAILURE(player.Play());
    EXPECT_EQ(player.paid, player.wishes);
    EXPECT_GT(player.bought, 0) << "gifts alone are enough, and nobody needs a coin";
    // All features are unlocked by the fourth day.
    EXPECT_LT(player.mostObjectsAtHome[5], player.mostObjectsAtHome[3] * 11 / 10);
}

TEST(Balance, ABoosterInEachLevelIsMoreThanAPlayerEarns) {
    BoosterUser player(1);
    ASSERT_NO_FATAL_FAILURE(player.Play());
    EXPECT_LT(player.paid, player.wishes);
}
