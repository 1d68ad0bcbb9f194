/*
 * Drives the reward and currency services through live-ops runs on one storage folder and compares
 * balances, error texts and reported grants with expected values. The fixture stores a config with
 * two currencies before a run starts. Ending a run and starting another on the same folder acts as
 * a restart, so what the later run knows must come from storage.
 */
#include "rewards/RewardHandler.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "framework/storage/StorageFactory.h"
#include "liveops/LiveOpsRun.h"
#include "outside/SentEvents.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardsInstaller.h"

namespace {

RewardInfo Coins(int amount) {
    return CurrencyRewardInfo{CurrencyIds::Coins, "coins", amount};
}
RewardInfo Magnets(int amount) {
    return CurrencyRewardInfo{CurrencyIds::Magnet, "pu_magnet", amount};
}
RewardInfo Unknown(int amount) {
    return CurrencyRewardInfo{CurrencyId("pearls"), "pearls", amount};
}
RewardInfo Bundle(const char* id, int amount, Rewards contents) {
    return BundleRewardInfo{BundleId(id), "box", amount, std::move(contents)};
}

class RewardHandlerTest : public LiveOpsTest {
protected:
    RewardHandlerTest() {
        SharedGameConfig config;
        config.currencies =
            Library<CurrencyConfigInfo>({{.id = CurrencyIds::Coins}, {.id = CurrencyIds::Magnet}});
        StoreGameConfig(folder, std::move(config), {}, {});
    }
};

}  // namespace

TEST_F(RewardHandlerTest, GrantsAllKindsOfRewards) {
    struct Case {
        Rewards rewards;
        int multiplier;
        std::string error;  // empty: everything was granted
        // Gains of this case alone, multiplied through the enclosing bundles: "outer" gives 2 * 2
        // * 10 = 40 coins and 2 * 2 * 3 * 5 = 60 magnets.
        std::int64_t coins, magnets;
        // What the event reports: amounts before the multiplier, and nothing if the grant fails,
        // even when a part was paid.
        std::string told;
    };
    // A grant pays in order and stops at the first failure, keeping what came before. Twice
    // 1'073'741'823 is 2'147'483'646 and still fits a 32-bit int; one coin more gives
    // 2'147'483'648 and is refused.
    const Case cases[] = {
        {{Coins(50), Bundle("B", 1, {})}, 1, "", 50, 0, "coins:50,B:1"},
        {{Magnets(5)}, 3, "", 0, 15, "pu_magnet:5"},
        {{Bundle("outer", 2, {Coins(10), Bundle("inner", 3, {Magnets(5)})})}, 2, "", 40, 60, "outer:2"},
        {{}, 1, "", 0, 0, ""},
        {{Coins(50)}, 0, "Non-positive multiplier 0 for coins:50", 0, 0, ""},
        {{Coins(1'073'741'823)}, 2, "", 2'147'483'646, 0, "coins:1073741823"},
        {{Coins(1'073'741'824)}, 2, "Amount overflow for currency \"coins\"", 0, 0, ""},
        {{Coins(10), Unknown(5), Coins(10)}, 1, "pearls is not registered", 10, 0, ""},
        {{Bundle("A", 1, {Bundle("B", 1, {Coins(3), Magnets(0)})})},
         1,
         "Bundle \"A\": Bundle \"B\": Non-positive amount 0 for currency \"pu_magnet\"",
         3,
         0,
         ""},
    };
    LiveOpsRun run(folder, &RegisterEconomy);
    run.Play(1);
    auto& currencies = run.scope->Get<CurrencyService>();
    auto& rewards = run.scope->Get<RewardHandler>();
    std::string told;
    const auto listening =
        rewards.OnRewardGranted.Subscribe([&](const Rewards& granted, int) { told = Describe(granted); });
    for (const Case& test : cases) {
        SCOPED_TRACE(Describe(test.rewards));
        // One run serves the whole table, so balances add up and only differences can be compared.
        const std::int64_t coins = currencies.GetBalance(CurrencyIds::Coins);
        const std::int64_t magnets = currencies.GetBalance(CurrencyIds::Magnet);
        told.clear();
        const auto done = rewards.Grant(test.rewards, test.multiplier);
        EXPECT_EQ(done ? "" : done.Error(), test.error);
        EXPECT_EQ(currencies.GetBalance(CurrencyIds::Coins) - coins, test.coins);
        EXPECT_EQ(currencies.GetBalance(CurrencyIds::Magnet) - magnets, test.magnets);
        EXPECT_EQ(told, test.told);
    }
}

TEST_F(RewardHandlerTest, PaysOwedRewardsAtTheNextStart) {
    // The run ends with the lambda, but its folder stays. Debts are paid before play, so what play
    // owes is due one start later.
    const auto startAndPay = [&](const std::function<void(RewardHandler&)>& play = {}) {
        LiveOpsRun run(folder, &RegisterEconomy);
        run.Play(1);
        auto& rewards = run.scope->Get<RewardHandler>();
        rewards.PayDebts();
        if (play) play(rewards);
        const auto& currencies = run.scope->Get<CurrencyService>();
        return std::pair(currencies.GetBalance(CurrencyIds::Coins),
                         currencies.GetBalance(CurrencyIds::Magnet));
    };
    const auto win = [](RewardHandler& rewards) {
        rewards.Owe("win_4", {Coins(10)});
        rewards.Owe("win_5", {Coins(10), Magnets(1)});
        // The same key replaces the earlier debt: win_5 brings 20 coins and 2 magnets, not 30 and
        // 3.
        rewards.Owe("win_5", {Coins(10), Magnets(1)}, 2);  // doubled
        // The unknown currency doesn't hold back the magnets behind it: 3 * 2 = 6 are paid.
        rewards.Owe("chest_5", {Bundle("B", 3, {Unknown(1), Magnets(2)})});
        rewards.Owe("chest_6", {Coins(500)});
        // A grant with a key settles the debt of that key, so the 500 coins are never due. The
        // next start ends at 100 + 10 + 20 = 130 coins and 2 + 6 = 8 magnets.
        EXPECT_TRUE(rewards.Grant({Coins(100)}, 1, "chest_6"));
    };
    EXPECT_EQ(startAndPay(win), std::pair(100L, 0L));
    EXPECT_EQ(startAndPay(), std::pair(130L, 8L));
    EXPECT_EQ(startAndPay(), std::pair(130L, 8L)) << "nothing is paid twice";
}

TEST_F(RewardHandlerTest, NeverOverdrawsAndTransfersOldBalancesOnce) {
    const auto transfer = [&](int amount) {
        LiveOpsRun run(folder, &RegisterEconomy);
        run.Play(1);
        auto& currencies = run.scope->Get<CurrencyService>();
        EXPECT_TRUE(currencies.Transfer(CurrencyIds::Coins, amount));
        return currencies.GetBalance(CurrencyIds::Coins);
    };
    EXPECT_EQ(transfer(70), 70);
    // The second transfer succeeds but adds nothing, or the stored 70 would become 140.
    EXPECT_EQ(transfer(70), 70);

    LiveOpsRun run(folder, &RegisterEconomy);
    run.Play(1);
    auto& currencies = run.scope->Get<CurrencyService>();
    EXPECT_EQ(currencies.Remove(CurrencyIds::Coins, 71).Error(), "Insufficient \"coins\": have 70, need 71");
    // Works only if the refused removal took nothing.
    EXPECT_TRUE(currencies.Remove(CurrencyIds::Coins, 70));
    EXPECT_EQ(currencies.GetBalance(CurrencyIds::Coins), 0);
}
