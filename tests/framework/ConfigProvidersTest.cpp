#include "framework/config/ConfigProviders.h"

#include <gtest/gtest.h>

namespace {

struct AdSettings {
    int pause = 30;
    RECORD(AdSettings, (pause))
};

TEST(ConfigProviders, ReadWhatShipsWithTheGame) {
    std::map<std::string, std::string, std::less<>> resources = {{"Tarrowick/Ads", R"({"pause":5})"},
                                                                 {"broken", "{"}};
    int reads = 0;
    const ConfigProviderFactory configs([&](std::string_view name) -> std::optional<std::string> {
        ++reads;
        const auto found = resources.find(name);
        return found == resources.end() ? std::nullopt : std::optional(found->second);
    });
    EXPECT_EQ(configs.LoadSettings<AdSettings>("Ads")->pause, 5);
    EXPECT_EQ(configs.LoadSettings<AdSettings>("Banners"), nullptr);
    EXPECT_THROW(configs.Create<AdSettings>("broken")->GetConfig(), std::runtime_error);

    ConfigProviderWithConverter<AdSettings, int> pause(
        configs.Create<AdSettings>("Tarrowick/Ads"),
        [](ConfigOf<AdSettings> settings) { return settings->pause; });
    EXPECT_EQ(pause.GetConfig(), 5);

    // The fallback is only asked while the first provider has no value, and a value that was found is kept.
    ConfigProviderWithFallback<AdSettings> ads(configs.Create<AdSettings>("late", true),
                                               configs.Create<AdSettings>("later", true));
    EXPECT_EQ(ads.GetConfig(), nullptr);
    resources["later"] = "{}";
    EXPECT_EQ(ads.GetConfig()->pause, 30);
    resources["late"] = R"({"pause":1})";
    reads = 0;
    EXPECT_EQ(ads.GetConfig()->pause, 30);
    EXPECT_EQ(reads, 0);
}

}  // namespace
