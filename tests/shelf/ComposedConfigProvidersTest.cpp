/*
 * Checks the helpers that build a config provider from others: one that converts the value it
 * reads, and one that turns to a second provider while the first has nothing. Local values come
 * from a map that stands for resources, remote ones from the fixture.
 */
#include "shelf/config/ComposedConfigProviders.h"

#include "framework/HapticsTest.h"

namespace {

struct AdSettings {
    int pause = 30;
    RECORD(AdSettings, (pause))
};

TEST_F(HapticsTest, ConfigProvidersCanBeCombined) {
    std::map<std::string, std::string, std::less<>> resources = {{"ads", R"({"pause":5})"}};
    int reads = 0;
    // The map is captured by reference, so entries added later are found, and reads shows whether
    // a provider looked at all.
    const ConfigProviderFactory local([&](std::string_view name) -> std::optional<std::string> {
        ++reads;
        const auto found = resources.find(name);
        return found == resources.end() ? std::nullopt : std::optional(found->second);
    });
    const auto pauseOf = [](const std::shared_ptr<const AdSettings>& settings) { return settings->pause; };
    EXPECT_EQ((Create<AdSettings, int>(local, "ads", pauseOf)->GetConfig()), 5);
    remote.values["count"] = "7";
    EXPECT_EQ((Create<int, std::string>(configs, "count", 0, [](int count) { return std::to_string(count); })
                   ->GetConfig()),
              "7");

    // The fallback is only asked while the first provider has no value, and a value that was found is kept.
    const auto ads =
        WithFallback(local.Create<AdSettings>("late", true), local.Create<AdSettings>("later", true));
    EXPECT_EQ(ads->GetConfig(), nullptr);
    resources["later"] = "{}";
    // The empty object leaves the pause at its default of 30.
    EXPECT_EQ(ads->GetConfig()->pause, 30);
    resources["late"] = R"({"pause":1})";
    reads = 0;
    // The first provider could now deliver 1, but the 30 found earlier is kept without another
    // read.
    EXPECT_EQ(ads->GetConfig()->pause, 30);
    EXPECT_EQ(reads, 0);

    // Here the fallback has another type, so its number 7 is converted into AdSettings with that
    // pause.
    const auto converted =
        WithFallback(local.Create<AdSettings>("none", true), configs.Create<int>("count"),
                     [](int pause) { return std::make_shared<const AdSettings>(AdSettings{pause}); });
    EXPECT_EQ(converted->GetConfig()->pause, 7);
}

}  // namespace
