/*
 * Feeds hand-made SharedGameConfig values to the classes that read live-ops settings: rewards, the
 * saga map, reward packs, collect events and named values. The fixture is itself the config
 * provider handed to the readers, so no backend or file is needed. Several tests build a reader
 * once and then change the config, which works because the reader asks for it anew at each call.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "liveops/config/GameConfigEntryProvider.h"
#include "liveops/config/LiveOpsConfigProvider.h"
#include "liveops/features/LiveOpsCollectEventConfigProvider.h"
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"
#include "liveops/features/LiveOpsSagaMapConfigProvider.h"
#include "liveops/rewards/RewardService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Puts each reward into a shared pointer of its own type, so one list can mix currencies and
// bundles.
template <class... Rewards>
PlayerRewards ListOf(Rewards... rewards) {
    return {std::make_shared<const Rewards>(std::move(rewards))...};
}

struct GameConfigReaders : testing::Test, IConfigProvider<SharedGameConfig> {
    std::shared_ptr<const SharedGameConfig> GetConfig() override { return config; }

    // Not const here, so that a test can edit it in place or replace it, while the readers get it
    // as const.
    std::shared_ptr<SharedGameConfig> config = std::make_shared<SharedGameConfig>();
};

}  // namespace

TEST_F(GameConfigReaders, RewardsIncludeTheContentsOfBundles) {
    const CurrencyId coins("coins");
    const BundleId small("small"), large("large");
    config->currencies = Library<CurrencyConfigInfo>({{.id = coins, .assetId = "coin_icon"}});
    config->bundleConfig = Library<BundleConfigInfo>({{small, "chest", ListOf(RewardCurrency(coins, 50))},
                                                      {large, "crate", ListOf(RewardBundle(small, 2))}});
    config->rewardsConfig = Library<RewardsConfigInfo>(
        {{RewardId("win"), ListOf(RewardCurrency(coins, 10), RewardBundle(large, 3))},
         {RewardId("nothing"), PlayerRewards()},
         {RewardId("broken"), ListOf(RewardCurrency(CurrencyId("gems"), 1))}});

    const RewardService rewards(*this);
    // The counts aren't multiplied out: win has 3 crates, each with 2 chests of 50 coins, and the
    // result keeps 3, 2 and 50 on their levels rather than 300 coins.
    const BundleRewardInfo chest{small, "chest", 2, {CurrencyRewardInfo{coins, "coin_icon", 50}}};
    EXPECT_THAT(rewards.GetRewards(RewardId("win")),
                ElementsAre(RewardInfo(CurrencyRewardInfo{coins, "coin_icon", 10}),
                            RewardInfo(BundleRewardInfo{large, "crate", 3, {chest}})));
    EXPECT_THAT(rewards.GetRewards(RewardId("nothing")), IsEmpty());
    // The reward itself exists, but its currency isn't in the list of currencies, which throws
    // just as an unknown reward does.
    EXPECT_THROW(rewards.GetRewards(RewardId("broken")), std::out_of_range);
    EXPECT_THROW(rewards.GetRewards(RewardId("unheard of")), std::out_of_range);
    // A missing config gives an empty list, unlike an unknown reward in a config that is there.
    config = nullptr;
    EXPECT_THAT(rewards.GetRewards(RewardId("win")), IsEmpty());
}

TEST_F(GameConfigReaders, RarestSagaRewardWins) {
    const RewardId reward("r");
    // The number is the distance between the levels that get the reward: 5 means levels 5, 10, 15
    // and so on. An entry with 0 or without a reward id applies to no level.
    config->sagaMapRewards = Library<SagaMapRewardInfo>({{SagaMapRewardId("M"), 5, reward, "m"},
                                                         {SagaMapRewardId("L"), 10, reward, "l"},
                                                         {SagaMapRewardId("K"), 10, reward, "k"},
                                                         {SagaMapRewardId("never"), 0, reward, ""},
                                                         {SagaMapRewardId("empty"), 7, RewardId(), ""}});
    const auto values = LiveOpsSagaMapConfigProvider(*this).TryGetConfig();
    const auto styleAt = [&](int level) {
        const SagaMapRewardRule* rule = values->TryGetRule(level);
        return rule ? rule->nodeStyle : "none";
    };
    // 20 is a multiple of both 5 and 10, and the larger distance wins. Of the two entries with 10,
    // K is chosen over L, though L is listed first.
    EXPECT_EQ(styleAt(20), "k");
    EXPECT_EQ(styleAt(15), "m");
    // Only the entry without a reward has 7, so there is no rule.
    EXPECT_EQ(styleAt(7), "none");
    // 0 is a multiple of every distance, but still gets no reward.
    EXPECT_EQ(styleAt(0), "none");
}

TEST_F(GameConfigReaders, ARewardPackNeedsAllItsPrices) {
    const LiveOpsPackRewardConfigProvider pack(*this);
    EXPECT_EQ(pack.GetConfig().Error(), PackRewardConfigError::ConfigIsEmpty);

    config->packRewardConfig.packs = {{PriceId("gift"), PriceId("ad")}};
    config->pricesConfig =
        Library<PriceConfigInfo>({{PriceId("gift"), std::make_shared<const FreePrice>(), RewardId("r")}});
    // The price of the gift is there, but the one of the ad is missing, and that fails the whole
    // pack.
    EXPECT_EQ(pack.GetConfig().Error(), PackRewardConfigError::PriceNotFound);

    config->pricesConfig =
        Library<PriceConfigInfo>({{PriceId("gift"), nullptr, RewardId("r")},
                                  {PriceId("ad"), std::make_shared<const RewardedAdPrice>()}});
    const auto values = pack.GetConfig().Value();
    ASSERT_EQ(values.packs.size(), 2u);
    // An entry whose price is null counts as free, while a price paid by watching an ad doesn't.
    EXPECT_TRUE(values.packs[0].isFree);
    EXPECT_FALSE(values.packs[1].isFree);
}

TEST_F(GameConfigReaders, SkipsInvalidCollectEvents) {
    // Makes an event with a single tier, which is reached with the required number of
    // collectibles.
    const auto event = [](std::string id, int order, int required) {
        CollectEventConfigInfo info{
            .id = CollectEventId(std::move(id)), .order = order, .collectibleId = "star"};
        info.tiers->push_back(
            std::make_shared<const CollectEventTierInfo>(CollectEventTierInfo{required, RewardId("r")}));
        return info;
    };
    const LiveOpsCollectEventConfigProvider provider(*this);
    config->collectEvents = Library<CollectEventConfigInfo>({event("no effort", 1, 0)});
    // The only event needs 0 collectibles and is dropped. With none left, the answer is an error
    // and not an empty list.
    EXPECT_EQ(provider.GetConfig().Error(), CollectEventConfigError::NoEvents);

    config->collectEvents = Library<CollectEventConfigInfo>(
        {event("late", 2, 5), event("b", 1, 5), event("no effort", 1, 0), event("a", 1, 5)});
    std::vector<std::string> ids;
    for (const CollectEventDefinition& found : provider.GetConfig().Value().events)
        ids.push_back(found.id.ToString());
    // Sorted by order and then by id: a and b share order 1, so a comes first although it is
    // listed last.
    EXPECT_THAT(ids, ElementsAre("a", "b", "late"));
}

TEST_F(GameConfigReaders, NamedValuesNeedTheRightType) {
    GeneralConfigValues values;
    const auto number = [&](std::string name, double value) {
        values.numeric->push_back(std::make_shared<const NamedNumeric>(NamedNumeric{std::move(name), value}));
    };
    number("speed", -2.9);
    number("speed", 7);
    number("huge", 3e9);
    number("none", std::numeric_limits<double>::quiet_NaN());
    values.toggle->push_back(std::make_shared<const NamedToggle>(NamedToggle{"theme", true}));
    config->general.config = std::make_shared<const GeneralConfigValues>(values);

    // The member pointer chooses the part of the config in which the names are looked up.
    GameConfigEntryProvider general(&SharedGameConfig::general, *this);
    LiveOpsConfigProvider provider(general);
    const LiveOpsConfigProviderFactory factory(provider);
    // The type of the default decides the type of the answer. An int default cuts -2.9 toward zero
    // to -2, while a double default keeps it. Of the two entries named speed, the first counts.
    EXPECT_EQ(factory.Create("speed", 1)->GetConfig(), -2);
    EXPECT_EQ(factory.Create("speed", 1.0)->GetConfig(), -2.9);
    // 3e9 is above the largest int, 2147483647, and NaN has no int value at all, so both give the
    // default instead of a converted number.
    EXPECT_EQ(factory.Create("huge", 1)->GetConfig(), 1);
    EXPECT_EQ(factory.Create("none", 1)->GetConfig(), 1);
    EXPECT_EQ(factory.Create("theme", false)->GetConfig(), true);
    // The name exists only as a toggle, so asking for a text gives the default.
    EXPECT_EQ(factory.Create("theme", std::string("vector_crystal"))->GetConfig(), "vector_crystal");
}
