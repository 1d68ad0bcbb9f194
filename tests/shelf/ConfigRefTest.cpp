#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "shelf/liveops/ConfigRef.h"

#include <gtest/gtest.h>

namespace {

struct Shop {
    ConfigRef<CurrencyConfigInfo> currency;
    std::optional<std::vector<ConfigRef<BundleConfigInfo>>> offers;

    RECORD(Shop, (currency, 1), (offers, 2))
};

}  // namespace

TEST(ConfigRef, IsStoredAsAnIdAndFindsItsItem) {
    const Shop shop{.currency = {CurrencyId("coins")}, .offers = {{{BundleId("box")}, {BundleId("gone")}}}};
    const std::string bytes = ToTaggedBinary(shop, BinaryForm::Persisted);
    Shop read = FromTaggedBinary<Shop>(bytes, BinaryForm::Persisted);
    EXPECT_THROW(*read.currency, std::logic_error);

    SharedGameConfig config;
    config.currencies = Library<CurrencyConfigInfo>({{.id = CurrencyId("coins"), .assetId = "gold"}});
    config.bundleConfig = Library<BundleConfigInfo>({{.id = BundleId("box"), .assetId = "wood"}});
    ResolveRefs(read, config);
    EXPECT_EQ(read.currency->assetId, "gold");
    EXPECT_EQ(read.offers->at(0)->assetId, "wood");
    EXPECT_EQ(read.offers->at(1).item, nullptr);
    EXPECT_EQ(ToTaggedBinary(read, BinaryForm::Persisted), bytes);
}
