/*
 * Plays the daily login calendar through days, restarts, wrong clocks, damaged saves and changed
 * remote values, and compares card progress, coins and reported events. The fixture writes a game
 * configuration into a temporary folder and each Run starts on that folder, so what one calendar
 * saved there reaches the next. Time comes from the fixture's Moment, which a test sets before it
 * claims or reads. Describe condenses a snapshot into one line, while Reported hands out each
 * event only once.
 */
#include "framework/app/StatsService.h"
#include "framework/config/RemoteConfigProvider.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/LiveOpsRun.h"
#include "liveops/rewards/RewardService.h"
#include "outside/SentEvents.h"
#include "retention/calendar/DailyLoginService.h"
#include "rewards/CurrencyIds.h"

namespace {

struct Moment : ITimeProvider {
    DateTime Now() const override { return now; }
    DateTime now;
};

// Each reward id gives ten coins.
class DailyLoginTest : public LiveOpsTest {
protected:
    DailyLoginTest() {
        std::vector<RewardsConfigInfo> rewards;
        const auto add = [&](std::string id) {
            RewardsConfigInfo info{.id = RewardId(std::move(id))};
            info.rewards.emplace().push_back(std::make_shared<RewardCurrency>(CurrencyIds::Coins, 10));
            rewards.push_back(std::move(info));
        };
        // Both weeks get seven cards and four milestones, with ids such as "dl_ftue_day_1" and
        // "dl_milestone_4". A card whose id is not in this list pays nothing, which later tests
        // use on purpose with "gone".
        for (const char* week : {"dl_ftue", "dl"}) {
            for (int day = 1; day <= 7; ++day) add(fmt::format("{}_day_{}", week, day));
            for (int number = 1; number <= 4; ++number) add(fmt::format("{}_milestone_{}", week, number));
        }
        add("late");
        SharedGameConfig config;
        config.currencies = Library<CurrencyConfigInfo>({{.id = CurrencyIds::Coins, .assetId = "coins"}});
        config.rewardsConfig = Library(std::move(rewards));
        StoreGameConfig(folder, std::move(config), {}, {});
    }

    // One run of the game, with a separate calendar.
    struct Run : LiveOpsRun {
        // The base class is built first and supplies scope for both members. configs must stay
        // declared above calendar, because members are initialised in that order and the
        // calendar's constructor already receives configs.
        Run(const TemporaryFolder& folder, Moment& moment,
            DailyLoginFallbackConfigs fallbacks = GameDailyLogin())
            : LiveOpsRun(folder),
              configs(std::move(fallbacks), scope->Get<RemoteConfigProviderFactory>()),
              calendar(configs, scope->Get<StorageFactory>(), moment, scope->Get<RewardService>(),
                       scope->Get<IAnalytics>(), scope->Get<StatsService>()) {
            Play(0.5);
        }
        DailyLoginConfigSource configs;
        DailyLoginService calendar;
    };

    // The names of the events that the calendar has reported since the last call.
    std::string Reported() {
        std::string names;
        const auto events = SentEvents(folder.Path());
        // _read belongs to the fixture and the events are read from the folder, so a restart in
        // the middle of a test neither repeats nor loses any.
        for (; _read < events.size(); ++_read) {
            const std::string name = events[_read].substr(0, events[_read].find(' '));
            for (const char* own : {"daily_rewards", "card_", "streak_", "milestone_"})
                if (name.starts_with(own)) names += (names.empty() ? "" : " ") + name;
        }
        return names;
    }

    Moment moment;

private:
    std::size_t _read = 0;
};

// "cycle 1 ftue: 2 of 7, claimable"
std::string Describe(const DailyLoginSnapshot& calendar) {
    // Looks at the card that is due next, not at the one just claimed. After a claim it is neither
    // locked nor claimable until the next day, which reads as "done".
    const DailyCardState next = calendar.GetCardState(calendar.NextCard());
    return fmt::format("cycle {} {}: {} of {}, {}", calendar.cycleNumber,
                       calendar.mode == DailyLoginMode::Ftue ? "ftue" : "regular", calendar.collectedCards,
                       calendar.CycleLength(),
                       next == DailyCardState::CurrentLocked      ? "lapsed"
                       : next == DailyCardState::CurrentClaimable ? "claimable"
                                                                  : "done");
}

}  // namespace

TEST_F(DailyLoginTest, DaysOfAPlayer) {
    // UnlockRecovery makes a lapsed card claimable again but keeps the 2 collected cards. Unused
    // on day 6, it doesn't help on day 7, which lapses anew. ResetCycle goes back to 0 cards
    // within the same cycle number.
    enum Deed { Look, Claim, ClaimDoubled, UnlockRecovery, ResetCycle, Restart };
    struct Step {
        int day;
        TimeSpan time;
        Deed deed;
        // Cards and milestones pay ten each, and the milestones lie at cards 2, 4, 6 and 7. On day
        // 4 only the card is doubled: 2 * 10 + 10 = 30.
        int coins;
        std::string calendar, reported;
    };
    // Cards follow the calendar day, so 0h on day 4 already offers the next one. A cycle instead
    // lasts seven times 24 hours from its first claim: begun on day 7 at 20h, it is still open on
    // day 14 at 19h and over at 20h, with three of four milestones missed. The next one begins
    // with the claim on day 15 at 12h and so ends on day 22 at 12h.
    const Step steps[] = {
        {1, 18h, Look, 0, "cycle 1 ftue: 0 of 7, claimable", ""},
        {3, 18h, Claim, 10, "cycle 1 ftue: 1 of 7, done", "daily_rewards_cycle_started card_collected"},
        {3, 23h, Claim, 0, "cycle 1 ftue: 1 of 7, done", ""},
        {4, 0h, ClaimDoubled, 30, "cycle 1 ftue: 2 of 7, done", "card_collected milestone_auto_collected"},
        {4, 1h, Restart, 0, "cycle 1 ftue: 2 of 7, done", ""},
        {6, 9h, Look, 0, "cycle 1 ftue: 2 of 7, lapsed", "card_lapse_detected"},
        {6, 10h, Claim, 0, "cycle 1 ftue: 2 of 7, lapsed", ""},
        {6, 11h, UnlockRecovery, 0, "cycle 1 ftue: 2 of 7, claimable", "streak_saved"},
        {7, 9h, Look, 0, "cycle 1 ftue: 2 of 7, lapsed", "card_lapse_detected"},
        {7, 10h, ResetCycle, 0, "cycle 1 ftue: 0 of 7, claimable", "streak_missed"},
        {7, 20h, Claim, 10, "cycle 1 ftue: 1 of 7, done", "daily_rewards_cycle_started card_collected"},
        {8, 9h, Claim, 20, "cycle 1 ftue: 2 of 7, done", "card_collected milestone_auto_collected"},
        {9, 9h, Claim, 10, "cycle 1 ftue: 3 of 7, done", "card_collected"},
        {14, 19h, Look, 0, "cycle 1 ftue: 3 of 7, lapsed", "card_lapse_detected"},
        {14, 20h, Look, 0, "cycle 2 regular: 0 of 7, claimable",
         "milestone_missed_at_reset milestone_missed_at_reset milestone_missed_at_reset "
         "daily_rewards_cycle_ended"},
        {15, 12h, Claim, 10, "cycle 2 regular: 1 of 7, done", "daily_rewards_cycle_started card_collected"},
        {16, 12h, Claim, 20, "cycle 2 regular: 2 of 7, done", "card_collected milestone_auto_collected"},
        {17, 12h, Claim, 10, "cycle 2 regular: 3 of 7, done", "card_collected"},
        {18, 12h, Claim, 20, "cycle 2 regular: 4 of 7, done", "card_collected milestone_auto_collected"},
        {19, 12h, Claim, 10, "cycle 2 regular: 5 of 7, done", "card_collected"},
        {20, 12h, Claim, 20, "cycle 2 regular: 6 of 7, done", "card_collected milestone_auto_collected"},
        {21, 12h, Claim, 20, "cycle 2 regular: 7 of 7, done",
         "card_collected milestone_auto_collected milestone_cycle_all_collected"},
        {22, 11h, Look, 0, "cycle 2 regular: 7 of 7, done", ""},
        {22, 12h, Claim, 10, "cycle 3 regular: 1 of 7, done",
         "daily_rewards_cycle_ended daily_rewards_cycle_started card_collected"},
    };
    auto run = std::make_unique<Run>(folder, moment);
    for (const Step& step : steps) {
        SCOPED_TRACE(fmt::format("day {}, {} o'clock", step.day, step.time / 1h));
        moment.now = DateTime::Of(2030, 5, step.day, step.time, DateTime::Kind::Local);
        Rewards won;
        switch (step.deed) {
            case Look:
                break;
            case Claim:
            case ClaimDoubled:
                won = run->calendar.ClaimDayReward(step.deed == ClaimDoubled);
                for (const RewardInfo& reward : run->calendar.ClaimMilestoneReward()) won.push_back(reward);
                break;
            case UnlockRecovery:
                run->calendar.UnlockRecovery();
                break;
            case ResetCycle:
                run->calendar.ResetCycle();
                break;
            case Restart:
                // The old run has to be gone first. The assignment alone would build the new one
                // while the old one still exists on the same folder.
                run.reset();
                run = std::make_unique<Run>(folder, moment);
        }
        int coins = 0;
        for (const RewardInfo& reward : won) coins += std::get<CurrencyRewardInfo>(reward).amount;
        EXPECT_EQ(coins, step.coins);
        EXPECT_EQ(Describe(run->calendar.Read()), step.calendar);
        EXPECT_EQ(Reported(), step.reported);
    }
}

// Each claim gets a fresh Run, so the outcome rests on what the folder holds. Dates before the
// last claim give nothing, but they don't touch the collected cards either: the 4th, 5th and 6th
// add up to three.
TEST_F(DailyLoginTest, WrongDateGainsNothingAndCostsAtMostOneCycle) {
    const auto canClaimOn = [&](int year, int day) {
        moment.now = DateTime::Of(year, 5, day, 9h, DateTime::Kind::Local);
        return !Run(folder, moment).calendar.ClaimDayReward(false).empty();
    };
    EXPECT_TRUE(canClaimOn(2030, 4));
    EXPECT_FALSE(canClaimOn(2030, 2));
    EXPECT_FALSE(canClaimOn(2030, 4));
    EXPECT_TRUE(canClaimOn(2030, 5));
    EXPECT_FALSE(canClaimOn(2000, 1)) << "as after an empty battery";
    EXPECT_TRUE(canClaimOn(2030, 6));
    EXPECT_EQ(Describe(Run(folder, moment).calendar.Read()), "cycle 1 ftue: 3 of 7, done");

    // Nearly a year too late, this claim opens cycle 2. Back in 2030 the 7th and the 14th are
    // refused, and the 15th gives the second card of that same cycle, so the mistake costs about a
    // week and not a year.
    EXPECT_TRUE(canClaimOn(2031, 1));
    EXPECT_FALSE(canClaimOn(2030, 7));
    EXPECT_FALSE(canClaimOn(2030, 14));
    EXPECT_TRUE(canClaimOn(2030, 15));
    EXPECT_EQ(Describe(Run(folder, moment).calendar.Read()), "cycle 2 regular: 2 of 7, done");
}

// The very first claim is made ten years ahead. Back on the right date nothing can be claimed, but
// eight days later, one more than a cycle lasts, a claim pays again.
TEST_F(DailyLoginTest, FirstCardOnAWrongDateCostsOneCycle) {
    moment.now = DateTime::Of(2040, 5, 1, 9h, DateTime::Kind::Local);
    EXPECT_FALSE(Run(folder, moment).calendar.ClaimDayReward(false).empty());
    moment.now = DateTime::Of(2030, 5, 1, 9h, DateTime::Kind::Local);
    EXPECT_TRUE(Run(folder, moment).calendar.ClaimDayReward(false).empty());
    moment.now += 8 * 24h;
    EXPECT_FALSE(Run(folder, moment).calendar.ClaimDayReward(false).empty());
}

// The texts hold more cards than the week's seven, a last claim at the smallest 64-bit number, and
// both dates at the largest, where adding a day would overflow. Read has to get through each of
// them, and eight days later a claim must pay.
TEST_F(DailyLoginTest, DamagedFileClosesTheCalendarForOneCycle) {
    for (const char* damaged : {R"({"CycleNumber":1,"CollectedCards":9})",
                                R"({"CycleNumber":1,"LastClaimDateTicks":-9223372036854775808})",
                                R"({"CycleNumber":1,"FirstClaimDateTicks":9223372036854775807,
                                    "LastClaimDateTicks":9223372036854775807})"}) {
        folder.Write("daily_login.json", damaged);
        moment.now = DateTime::Of(2030, 5, 1, 9h, DateTime::Kind::Local);
        Run(folder, moment).calendar.Read();
        moment.now += 8 * 24h;
        EXPECT_FALSE(Run(folder, moment).calendar.ClaimDayReward(false).empty()) << damaged;
    }
}

TEST_F(DailyLoginTest, FollowsItsRemoteValues) {
    moment.now = DateTime::Of(2030, 5, 1, 9h, DateTime::Kind::Local);
    // Card 1 stands second in the list and has the unknown reward. The empty claim below therefore
    // also shows that cards go by their number and not by their place.
    folder.Write("values.json", R"({
        "daily_login_global": {"auto_open_mode": "afterfirstclaim"},
        "daily_login_regular_7d": {"cards": [{"card": 2, "reward_ids": ["late"]},
                                             {"card": 1, "reward_ids": ["gone"]}]}})");
    {
        Run run(folder, moment);
        const auto calendar = run.calendar.Read();
        EXPECT_EQ(calendar.autoOpenMode, DailyLoginAutoOpenMode::AfterFirstClaim);
        EXPECT_EQ(Describe(calendar), "cycle 1 regular: 0 of 2, claimable");
        EXPECT_TRUE(run.calendar.ClaimDayReward(false).empty()) << "its reward is unknown";
        EXPECT_EQ(run.calendar.GetCardRewards(2).size(), 1u);
    }
    // An unclaimed card whose reward no longer exists draws another. Without the lock a missed day is
    // harmless.
    folder.Write("values.json", R"({
        "daily_login_regular_7d": {"cards": [{"card": 1, "reward_ids": ["late"]},
                                             {"card": 2, "reward_ids": ["late"]},
                                             {"card": 3, "reward_ids": ["late"]}]},
        "daily_login_global": {"claim_2x_enabled": true}})");
    Run run(folder, moment);
    EXPECT_FALSE(run.calendar.ClaimDayReward(false).empty());
    // Skips May 2 completely, a gap that shows as "lapsed" in DaysOfAPlayer.
    moment.now += 48h;
    EXPECT_EQ(Describe(run.calendar.Read()), "cycle 1 regular: 1 of 3, claimable");

    folder.Write("values.json", R"({"daily_login_enabled": false})");
    Run off(folder, moment);
    EXPECT_FALSE(off.calendar.Read().HasActionableReward());
    EXPECT_TRUE(off.calendar.ClaimDayReward(false).empty());
}

TEST_F(DailyLoginTest, RunningWeekOnlyReplacesRewardsThatNoLongerExist) {
    // Doubled braces come out of fmt::format as single ones, so only the reward of card 2 is
    // filled in.
    const auto offer = [&](std::string_view reward) {
        folder.Write("values.json",
                     fmt::format(R"({{"daily_login_ftue": {{"cards": [{{"card": 1, "reward_ids": ["late"]}},
                                     {{"card": 2, "reward_ids": ["{}"]}}]}}}})",
                                 reward));
    };
    moment.now = DateTime::Of(2030, 5, 1, 9h, DateTime::Kind::Local);
    offer("gone");
    EXPECT_FALSE(Run(folder, moment).calendar.ClaimDayReward(false).empty());
    moment.now += 24h;
    EXPECT_TRUE(Run(folder, moment).calendar.ClaimDayReward(false).empty());
    // The order matters. "late" replaces the unknown reward of card 2. "dl_day_2" exists as well,
    // but by then the running week has a valid reward and keeps it.
    for (const char* reward : {"late", "dl_day_2"}) {
        offer(reward);
        EXPECT_EQ(Run(folder, moment).calendar.Read().NextCardRewardId(), "late") << reward;
    }
}

TEST_F(DailyLoginTest, AGameWithoutOwnCardsGetsAPlainWeek) {
    Run run(folder, moment, {});
    std::vector<std::size_t> rewards;
    for (int day = 1; day <= 7; ++day) {
        moment.now = DateTime::Of(2030, 5, day, 9h, DateTime::Kind::Local);
        rewards.push_back(run.calendar.ClaimDayReward(false).size());
        rewards.back() += run.calendar.ClaimMilestoneReward().size();
    }
    // One reward for each card and one more for the milestones at cards 3, 5 and 7, unlike the
    // game's own week with 2, 4, 6 and 7.
    EXPECT_EQ(rewards, (std::vector<std::size_t>{1, 1, 2, 1, 2, 1, 2}));
    EXPECT_EQ(Describe(run.calendar.Read()), "cycle 1 regular: 7 of 7, done");
}
