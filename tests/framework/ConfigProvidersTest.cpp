/*
 * Checks that settings are read from named JSON resources, that a missing resource gives null, and
 * that a damaged one throws.
 */
#include "framework/config/ConfigProviders.h"

#include <gtest/gtest.h>

namespace {

struct AdSettings {
    int pause = 30;
    RECORD(AdSettings, (pause))
};

TEST(ConfigProviders, ReadWhatShipsWithTheGame) {
    const std::map<std::string, std::string, std::less<>> resources = {{"Tarrowick/Ads", R"({"pause":5})"},
                                                                       {"broken", "{"}};
    // An empty optional reports a missing resource, which differs from a resource with empty text.
    // The transparent comparison lets the map be searched by string_view without a copy.
    const ConfigProviderFactory configs([&](std::string_view name) -> std::optional<std::string> {
        const auto found = resources.find(name);
        return found == resources.end() ? std::nullopt : std::optional(found->second);
    });
    EXPECT_EQ(configs.LoadSettings<AdSettings>("Ads")->pause, 5);
    EXPECT_EQ(configs.LoadSettings<AdSettings>("Banners"), nullptr);
    EXPECT_THROW(configs.Create<AdSettings>("broken")->GetConfig(), std::runtime_error);
}

}  // namespace
