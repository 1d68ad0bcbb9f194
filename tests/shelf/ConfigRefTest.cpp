/*
 * Checks two ways in which data can point at an item of the configuration. A ConfigRef is stored
 * as an id and can be read without a configuration; its item is found later, by ResolveRefs, or at
 * once if a ConfigResolver exists while it is read. A ConfigItem can't wait: reading one without a
 * resolver fails.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "shelf/liveops/ConfigRef.h"

#include <gmock/gmock.h>

namespace {

struct Shop {
    ConfigRef<CurrencyConfigInfo> currency;
    std::optional<std::vector<ConfigRef<BundleConfigInfo>>> offers;

    RECORD(Shop, (currency, 1), (offers, 2))
};

SharedGameConfig SomeConfig() {
    SharedGameConfig config;
    config.currencies = Library<CurrencyConfigInfo>({{.id = CurrencyId("coins"), .assetId = "gold"}});
    config.bundleConfig = Library<BundleConfigInfo>({{.id = BundleId("box"), .assetId = "wood"}});
    return config;
}

}  // namespace

TEST(ConfigRef, IsStoredAsAnIdAndFindsItsItem) {
    const Shop shop{.currency = {CurrencyId("coins")}, .offers = {{{BundleId("box")}, {BundleId("gone")}}}};
    const std::string bytes = ToTaggedBinary(shop, BinaryForm::Persisted);
    Shop later = FromTaggedBinary<Shop>(bytes, BinaryForm::Persisted);
    // Reading leaves the ids unresolved here, so dereferencing throws instead of yielding a null
    // item.
    EXPECT_THROW(*later.currency, std::logic_error);

    const SharedGameConfig config = SomeConfig();
    ResolveRefs(later, config);
    // The second value of the loop is read while this resolver exists, so it needs no ResolveRefs.
    const ConfigResolver resolver(config);
    for (const Shop& read : {later, FromTaggedBinary<Shop>(bytes, BinaryForm::Persisted)}) {
        EXPECT_EQ(read.currency->assetId, "gold");
        EXPECT_EQ(read.offers->at(0)->assetId, "wood");
        // No bundle has the id "gone". Its item stays null without an error, and the id is kept,
        // as the equal bytes below show.
        EXPECT_EQ(read.offers->at(1).item, nullptr);
        EXPECT_EQ(ToTaggedBinary(read, BinaryForm::Persisted), bytes);
    }
}

TEST(ConfigItem, IsReadOnlyWithAConfiguration) {
    using Bundle = ConfigItem<BundleConfigInfo>;
    const SharedGameConfig config = SomeConfig();
    const Bundle box{config.bundleConfig.Find(BundleId("box"))};
    const std::string bytes = ToTaggedBinary(box, BinaryForm::Persisted);
    EXPECT_THAT([&] { FromTaggedBinary<Bundle>(bytes, BinaryForm::Persisted); },
                testing::ThrowsMessage<TaggedBinaryError>(
                    testing::HasSubstr("config data reference to 'box' (type BundleConfigInfo)")));
    const ConfigResolver resolver(config);
    EXPECT_EQ(FromTaggedBinary<Bundle>(bytes, BinaryForm::Persisted).item, box.item);
}
