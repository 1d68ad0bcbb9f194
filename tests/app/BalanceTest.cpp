/*
 * Plays hundreds of levels with a simulated player to check that the economy neither starves nor
 * floods him. Play does the same for each level: think, perhaps use a booster, win, go home and
 * take the gifts, while it counts wishes, payments and purchases. A new day begins with every
 * tenth level, which renews the daily gifts. The tests at the end differ in how often the player
 * wants help and compare the counts with bounds.
 */
#include "board-views/pieces/PieceView.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterTargets.h"
#include "boosters/BoosterViews.h"
#include "core-play/BoardRun.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/core/Random.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/features/FeaturesModel.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <map>

namespace {

constexpr int LevelsPerDay = 10;
constexpr double ThinkingSeconds = 40;

enum class Help { InEachLevel, InEachSecondLevel, InHardLevels };

// A player with ten levels a day who takes every gift and watches no ads. Uses a booster in each level that
// he wants help in, as long as it can be paid for: with a charge if there is one, else with coins.
class BoosterUser {
public:
    explicit BoosterUser(Help help) : _help(help) {
        _run.stage.SetFrameSeconds(0.1);
        // Without SEED the generator isn't seeded here. A text that isn't a number counts as seed
        // 0.
        if (const char* seed = std::getenv("SEED")) Random::Get().Seed(std::uint64_t(std::atoi(seed)));
    }

    // Stops at the first failed assertion, but that only leaves this method, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void Play(int minLevels) {
        const char* const printedLevels = std::getenv("BALANCE");
        // BALANCE can raise the number of levels but never lower it. The result is kept in a
        // member because a bound may depend on it.
        levels = std::max(minLevels, printedLevels ? std::atoi(printedLevels) : 0);
        if (printedLevels) fmt::print("level  coins charges  uses\n");
        // The game's own level number drives the loop, so it ends only if each win leads on to the
        // next level. The assertions below leave it when a level can't be won or left.
        while (_run.controller->DisplayLevelNumber() <= levels) {
            const int level = _run.controller->DisplayLevelNumber();
            SCOPED_TRACE(fmt::format("level {}", level));
            if (level % LevelsPerDay == 0) Clock::Get().Advance(24 * 3600);
            const std::int64_t coins = Coins();
            const int charges = Charges();
            _run.WaitForBoard();
            _run.stage.Frame(ThinkingSeconds);
            const std::string used = WantsHelp(level) ? UseBooster() : "";
            // Taken after the booster and before the win, so the printed winnings hold the level's
            // rewards and the gifts but not the booster's price.
            const std::int64_t coinsAfterUse = Coins();
            const int chargesAfterUse = Charges();
            ASSERT_TRUE(WinLevel());
            ASSERT_TRUE(_run.GoOnAfterWin([this] { TakeGifts(); }));
            _run.stage.Run(2);  // the last rewards are still flying
            if (printedLevels)
                fmt::print("{:5} {:6} {:7}  {:14} wins {:4} coins, {} charges\n", level, coins, charges, used,
                           Coins() - coinsAfterUse, Charges() - chargesAfterUse);
        }
        if (printedLevels)
            fmt::print(
                "Paid for {} of {} boosters, {} of them with coins. {} coins and {} charges are left.\n",
                paid, wishes, bought, Coins(), Charges());
    }

    // The number of boosters that the coins would buy.
    std::int64_t CoinsInBoosters() {
        // The magnet's price serves as the yardstick for all boosters; the division rounds down.
        return Coins() / _run.Get<BoosterManager>().GetPrice(BoosterType::Magnet).value();
    }

    int levels = 0, wishes = 0, paid = 0, bought = 0;
    // The key is the level number divided by ten, so levels 30 to 39 are day 3 and 290 to 299 are
    // day 29. Comparing two such days shows whether objects pile up at home while the game runs
    // on.
    std::map<int, std::size_t> maxObjectsAtHome;  // by day, without a restart

private:
    std::int64_t Coins() { return _run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins); }
    int Charges() {
        int count = 0;
        for (const BoosterType type : AllBoosters) count += _run.Get<BoosterManager>().GetCount(type);
        return count;
    }

    bool WantsHelp(int level) {
        // The magnet stands for boosters as a whole: until it is unlocked, a level doesn't count
        // as a wish.
        if (!_run.Get<BoosterManager>().GetAvailability(BoosterType::Magnet).isUnlocked) return false;
        if (_help == Help::InHardLevels) return _run.controller->CurrentLevelData().difficulty > 0;
        return _help == Help::InEachLevel || level % 2 == 0;
    }

    // Lets the pieces take their balls from afar, which is quicker than to drag them and brings the same
    // tokens, gems and missions.
    bool WinLevel() {
        // The condition does the work: each time it is asked, it lands whatever balls the pieces
        // can take at that moment, until the win popup is open.
        return _run.stage.RunUntil([this] {
            for (PieceView* view : _run.board->ActivePieces()) {
                const auto piece = view->GetModel();
                if (!piece || !BoosterTargets::TakesBalls(*piece)) continue;
                // Walks a copy of the footprint, because landing balls can change the piece
                // meanwhile. For the same reason each cell first checks that the view still shows
                // this piece and that the cell still belongs to it.
                for (const Cell cell : std::vector(piece->Footprint()))
                    if (view->GetModel() == piece && piece->TryGetSegmentIndexAtLocal(cell))
                        for (const auto& ball : BoosterTargets::PullBalls(*_run.board, {view, cell}))
                            ball->Land();
            }
            return _run.IsOpen("win");
        });
    }

    std::string UseBooster() {
        auto& boosters = _run.Get<BoosterManager>();
        // Counted before anything is chosen, while paid goes up only if some booster can be had.
        // So paid equals wishes exactly if the player was never short.
        ++wishes;
        std::vector<BoosterType> choices;
        for (const BoosterType type : AllBoosters)
            if (boosters.GetAvailability(type).isUnlocked &&
                (boosters.GetCount(type) > 0 || boosters.CanAfford(type)))
                choices.push_back(type);
        if (choices.empty()) return "can't pay";
        ++paid;
        // The type with the most charges comes first and equal ones keep their order. With counts
        // 0, 2 and 1 the player tries 2, then 1, then 0, so coins are spent only if no type with a
        // charge finds a use.
        std::ranges::stable_sort(choices, std::greater(),
                                 [&](BoosterType type) { return boosters.GetCount(type); });
        for (const BoosterType type : choices) {
            // Has to be read before the press, since using the booster can change the count.
            const bool isBought = boosters.GetCount(type) == 0;
            Press(type);
            // A type without a use on this board gives way to the next, and nothing is added to
            // bought.
            if (!Aim(type)) continue;
            bought += isBought;
            return fmt::format("{}{}", isBought ? "buys " : "", NamesOf(type).term);
        }
        return "finds no use";
    }
    void Press(BoosterType type) {
        // The tap needs the button's final place on the screen, so the layout is done first.
        Canvas::LayOutAll();
        for (const BoosterButtonView* button : Scenes::Get().FindAll<BoosterButtonView>())
            if (button->Type() == type)
                _run.stage.Tap(button->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    }
    // Tries all cells that hold a piece, a ball or a dispenser until the booster accepts one.
    // Success is judged by the count of uses and not by the taps.
    bool Aim(BoosterType type) {
        auto& boosters = _run.Get<BoosterManager>();
        std::vector<Cell> targets;
        // Footprints are relative to the piece, so its position is added to get board cells.
        for (const auto& piece : _run.board->GetLevelModel()->Pieces())
            for (const Cell cell : piece->Footprint()) targets.push_back(piece->Position() + cell);
        for (const auto& ball : _run.controller->CurrentLevelData().balls) targets.push_back(ball.position);
        for (const auto& dispenser : _run.controller->CurrentLevelData().dispensers)
            targets.push_back(dispenser.position);
        for (const Cell cell : targets) {
            // Ends the taps once the booster no longer waits for a target. One that needs no
            // target gets no tap at all.
            if (boosters.Waiting() != type) break;
            _run.stage.Tap(_run.ScreenPosition(glm::vec2(cell)));
        }
        // A booster that found no target would otherwise keep waiting and catch the taps meant for
        // the next type.
        boosters.CancelBooster();
        return _run.stage.RunUntil([&] { return boosters.CountUses(type) > 0; }, 4);
    }

    // Gifts that the home screen doesn't pay by itself.
    void TakeGifts() {
        std::size_t& most = maxObjectsAtHome[_run.controller->DisplayLevelNumber() / LevelsPerDay];
        most = std::max(most, Scenes::Get().FindAll<UIRect>(true).size());
        const auto has = [this](const FeatureId& feature) {
            const auto found = _run.Get<IFeaturesModel>().GetFeature(feature);
            return found && found.Value().isUnlocked;
        };
        // Both claims are made before either is granted, as the list is built first.
        if (auto& calendar = _run.Get<DailyLoginService>(); has(FeatureIds::WeeklyReward))
            for (const Rewards& gifts : {calendar.ClaimDayReward(false), calendar.ClaimMilestoneReward()})
                _run.Get<RewardHandler>().Grant(gifts);
        if (auto& wheel = _run.Get<LuckyWheelService>();
            has(FeatureIds::LuckyWheel) && wheel.FreeSpinAvailable()) {
            // Nobody waits for the spin; the prize is paid at once.
            wheel.SpinAsync().Forget();
            wheel.PayPrize();
        }
        // Takes one gift of the pack, and only while none has been taken.
        if (auto& pack = _run.Get<DailyRewardService>();
            has(FeatureIds::DailyReward) && pack.Taken().Get() == 0)
            pack.TakeNextAsync({540, 1170}).Forget();
        // Leaves the whole method, so gifts that don't depend on missions have to be taken above.
        if (!has(FeatureIds::DailyMission)) return;
        auto& missions = _run.Get<DailyMissionsService>();
        missions.EnsureRolledForToday();
        // Claims from a copy of the list, so a claim may change the original. The chests come
        // last, when all finished missions have been claimed.
        while (missions.HasUnclaimedCompletedMission())
            for (const MissionProgress& mission : std::vector(missions.Missions()))
                missions.TryClaim(mission.id);
        for (int chest = 0; chest < missions.ChestCount(); ++chest) missions.TryOpenMilestone(chest);
    }

    Help _help;
    BoardRun _run;
};

}  // namespace

// The environment variable BALANCE prints balances and winnings and sets a larger number of levels; SEED sets
// another player. The bounds leave room for luck: of 147 boosters one player buys 14, another 29.
TEST(Balance, EarningsCoverABoosterInEverySecondLevel) {
    BoosterUser player(Help::InEachSecondLevel);
    ASSERT_NO_FATAL_FAILURE(player.Play(300));
    EXPECT_EQ(player.paid, player.wishes);
    EXPECT_GT(player.bought, 0) << "free boosters alone are enough: coins have no use";
    // With 147 wishes the bound is 36, above the 29 purchases of the unluckier player. So more
    // than three quarters of the boosters have to come from free charges.
    EXPECT_LT(player.bought, player.wishes / 4);
    EXPECT_LT(player.CoinsInBoosters(), 30);
    // All features are unlocked by the fourth day.
    EXPECT_LT(player.maxObjectsAtHome[29], player.maxObjectsAtHome[3] * 11 / 10);
}

TEST(Balance, EarningsDoNotCoverABoosterInEveryLevel) {
    BoosterUser player(Help::InEachLevel);
    ASSERT_NO_FATAL_FAILURE(player.Play(100));
    // The player must fail to pay for more than a tenth of his wishes: of 90 wishes at most 80 may
    // be paid.
    EXPECT_LT(player.paid, player.wishes * 9 / 10);
}

TEST(Balance, BoostersInHardLevelsLeaveCoinsToSave) {
    BoosterUser player(Help::InHardLevels);
    ASSERT_NO_FATAL_FAILURE(player.Play(100));
    EXPECT_EQ(player.bought, 0);
    // The bound grows with the levels played, so it also fits a longer run set by BALANCE: 100
    // levels allow coins for fewer than 20 boosters.
    EXPECT_LT(player.CoinsInBoosters(), player.levels / 5);
}
