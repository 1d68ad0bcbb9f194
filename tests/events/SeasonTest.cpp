/*
 * Runs the season event through a simulated game: tokens fill a wallet, wallet totals reach tiers,
 * tiers pay rewards once, and a season gives way to the next after seven days. Time is moved by
 * setting the process-wide clock, and wallets or damaged values are written straight into the
 * preferences. A restart, the start of a level or the closing of the popup at home is where a
 * season that has run out is replaced. Claims are compared as bit masks, with the lowest bit for
 * the first tier.
 */
#include "board-views/BallLayerController.h"
#include "core-play/BoardRun.h"
#include "engine/core/Random.h"
#include "engine/device/Preferences.h"
#include "engine/ui/UIScroll.h"
#include "events/season/SeasonService.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"
#include "ui-framework/navigation/Navigation.h"

namespace {

// Negative days turn the clock back. Fractions are kept to whole seconds: 0.2 days are 17280
// seconds.
void PassDays(double days) {
    Clock::Get().SetNow(Clock::Get().Now() + std::chrono::seconds(std::int64_t(days * 86400)));
}

}  // namespace

TEST(Season, ABallBringsItsTokenToTheCounterAndTheWinPays) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 11) run.controller->ForceNext();
    auto& season = run.Get<SeasonService>();
    Random::Get().Seed(3);
    run.stage.Run(2);
    run.stage.SavePicture("season/level-11");
    // The cap can differ from load to load, so the board is loaded until at least two tokens can
    // be collected. The fixed seed above makes the number of attempts repeatable.
    do {
        run.Load("v1;g=4,1;p=1:RE2@0,0;b=RE@3,0|RE@2,0");
    } while (season.ProgressCapThisLevel() < 2);
    run.WaitForBoard();
    run.stage.SavePicture("season/token-on-ball");
    // Two tokens lift 12 to 14, past the tiers at 5 and 13. As the wallet was written directly,
    // neither had been claimed, so both pay at once.
    Preferences::Get().SetInt("season_wallet", 12);
    const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);

    run.Press({0, 0});
    run.MoveTo({3, 0});
    for (int frame = 0; frame < 8; ++frame) {
        run.stage.Run(0.1);
        run.stage.SavePicture(fmt::format("season/flight-{}", frame));
    }
    // The tokens are counted while the ball is still held; the wallet is checked only after the
    // release.
    EXPECT_EQ(season.CollectedThisLevel(), 2);
    run.stage.Release();
    run.stage.Run(3);
    EXPECT_EQ(season.Wallet(), 14);
    EXPECT_EQ(season.Pass().Claims(), 0b11u);
    EXPECT_EQ(season.Pass().LevelsWithTokens(), 1);
    // A lower bound, so coins from other sources do not break the check.
    EXPECT_GE(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins + 80);
}

TEST(Season, FollowsSeasonForAWholeYear) {
    struct Visit {
        double daysLater;
        int tokens;
        int season;
        std::uint32_t claims;
        const char* what;
    };
    // The days add up from visit to visit: 3 + 3.9 is 6.9, still the first season, and 0.2 more
    // ends it. The jump back by 9000 days and forth again must not shift that end. An absence of
    // 40 days moves on by one season only, and after index 2 comes 0 again.
    const Visit visits[] = {
        {0, 13, 0, 0b11, "two tiers at once"},
        {3, 0, 0, 0b11, "nothing new"},
        {-9000, 0, 0, 0b11, "the date is lost with an empty battery"},
        {9000, 0, 0, 0b11, "the date is right again"},
        {3.9, 12, 0, 0b111, "in the last hours"},
        {0.2, 0, 1, 0, "the next season begins with nothing"},
        {6, 500, 1, 0x3FF, "more than there is to open"},
        {40, 5, 2, 0b1, "weeks away"},
        {7, 4, 0, 0, "round again"},
        {290, 170, 1, 0x3FF, "nearly a year away"},
    };
    BoardRun run;
    for (const Visit& visit : visits) {
        SCOPED_TRACE(visit.what);
        PassDays(visit.daysLater);
        run.Restart();
        // Fetched anew in each round, since the restart comes before it and has to see the new
        // date.
        auto& season = run.Get<SeasonService>();
        // Tokens are added to what the season still holds: 13 and later 12 make 25, enough for the
        // third tier. A new season starts from an empty wallet.
        Preferences::Get().SetInt("season_wallet", season.Wallet() + visit.tokens);
        season.Pass().ClaimReached(season.Wallet(), run.Get<RewardHandler>(), run.Get<RewardService>());
        EXPECT_EQ(season.Index(), visit.season);
        EXPECT_EQ(season.Pass().Claims(), visit.claims);
        EXPECT_GT(season.TimeLeft(), 0h);
        EXPECT_LE(season.TimeLeft(), 7 * 24h);
    }
    run.Open("season");
    run.stage.SavePicture("season/complete");
    EXPECT_GT(Scenes::Get().Find<UIScroll>()->Offset(), 0) << "above lie the locked tiers of another season";
    run.ClosePopups();

    // Still within the season that began at the last visit. A wallet of 67 ends short of the last
    // tier at 140, so the popup is pictured part way through.
    PassDays(2.4);
    auto& season = run.Get<SeasonService>();
    Preferences::Get().SetInt("season_wallet", 67);
    Preferences::Get().Delete("season_main_sp_rewards_mask_tr1");
    season.Pass().ClaimReached(67, run.Get<RewardHandler>(), run.Get<RewardService>());
    run.Get<Navigation>().OpenPopup("season");
    run.stage.Run(1);
    run.stage.SavePicture("season/popup");
    // A start that is no number and one that is absurdly large: neither may keep a season running
    // forever. The index is read after the days have passed and must change once a level begins.
    for (const char* broken : {"soon", "999999999999999999"}) {
        Preferences::Get().SetText("season_main_runtime_start_ticks", broken);
        run.Restart();
        PassDays(7.1);
        auto& season = run.Get<SeasonService>();
        const int before = season.Index();
        season.BeginLevel(1);
        EXPECT_NE(season.Index(), before) << "a season must end";
    }
}

TEST(Season, EndsEvenIfTheGameWasInstalledWithAFutureDate) {
    BoardRun run;
    // The index is checked before each jump. After the last one the clock is still 1489.8 days
    // before the date of installation, yet 10.2 days have passed since it was set back, so the
    // season must be over.
    for (const double days : {-1500.0, 3.1, 7.1}) {
        EXPECT_EQ(run.Get<SeasonService>().Index(), 0);
        PassDays(days);
        run.Restart();
    }
    EXPECT_EQ(run.Get<SeasonService>().Index(), 1);
}

TEST(Season, TheNextOneBeginsAtHome) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 12) run.controller->ForceNext();
    run.Get<Navigation>().OpenScreen("home");
    run.stage.Run(1);
    run.Open("season");
    PassDays(7.1);
    // One frame at home would be enough to change seasons, but the open popup holds the change
    // back until it is closed.
    run.stage.Frame();
    EXPECT_EQ(run.Get<SeasonService>().Index(), 0) << "its prizes are in sight, with its countdown";
    run.ClosePopups();
    EXPECT_EQ(run.Get<SeasonService>().Index(), 1);
}

TEST(Season, PaysEachTierOnceAndSkipsUnpayableOnes) {
    BoardRun run;
    SeasonEventConfig config = GameSeasons();
    config.pass.tiers[1].reward = RewardId("nobody_knows");
    const SeasonPassMilestoneProgress pass(config, 0);
    // Both errors are announced before the claim that causes them.
    run.stage.ExpectError("nobody_knows");
    run.stage.ExpectError("Grant failed for rewardId 'nobody_knows'");
    const auto coins = [&] { return run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins); };
    const auto magnets = [&] { return run.Get<CurrencyService>().GetBalance(CurrencyIds::Magnet); };
    const std::int64_t coinsBefore = coins(), magnetsBefore = magnets();
    // The second tier cannot be paid but still counts as claimed, so the first round returns all
    // three bits. The second round returns none, and the balances stay where the first one left
    // them.
    for (const std::uint32_t newClaims : {0b111u, 0u}) {
        EXPECT_EQ(pass.ClaimReached(25, run.Get<RewardHandler>(), run.Get<RewardService>()), newClaims);
        EXPECT_EQ(coins(), coinsBefore + 30);
        EXPECT_EQ(magnets(), magnetsBefore + 1);
    }
    for (const SeasonPassRewardTier& tier : GameSeasons().pass.tiers)
        EXPECT_FALSE(run.Get<RewardService>().GetRewards(tier.reward).empty()) << tier.reward.ToString();
}

TEST(Season, ABarShowsTheWayToTheNextTier) {
    struct Case {
        double wallet;
        int has, needs;
        float fill;
    };
    const SeasonEventConfig config = GameSeasons();
    const SeasonPassMilestoneProgress pass(config, 0);
    // The tiers cut the way into segments: 5 to 13 needs 8, 13 to 25 needs 12. At 139 the bar has
    // 18 of 19, a fill of 0.947. A wallet a hair below 3 still counts as 3, and from the last tier
    // at 140 on the bar stays full at 1 of 1.
    for (const Case& at : {Case{0, 0, 5, 0},
                           {2.99995, 3, 5, 0.6f},
                           {5, 0, 8, 0},
                           {13, 0, 12, 0},
                           {139, 18, 19, 0.947f},
                           {140, 1, 1, 1},
                           {900, 1, 1, 1}}) {
        SCOPED_TRACE(at.wallet);
        const SeasonPassSegment segment = pass.SegmentAt(at.wallet);
        EXPECT_EQ(segment.CountAt(at.wallet).has, at.has);
        EXPECT_EQ(segment.CountAt(at.wallet).needs, at.needs);
        EXPECT_NEAR(segment.FillAt(at.wallet), at.fill, 0.001f);
    }
    // The end is a stop as well, but is listed once when it falls on a tier, as 13 does below.
    EXPECT_EQ(pass.StopsBetween(3, 20), (std::vector<std::int64_t>{5, 13, 20}));
    EXPECT_EQ(pass.StopsBetween(3, 13), (std::vector<std::int64_t>{5, 13}));
    const SeasonEventConfig withoutPass;
    EXPECT_EQ(SeasonPassMilestoneProgress(withoutPass, 0).StopsBetween(0, 4), (std::vector<std::int64_t>{4}));
}
