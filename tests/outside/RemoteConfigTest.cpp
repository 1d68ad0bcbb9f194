#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "framework/TemporaryFolder.h"
#include "framework/config/ConversionDataListener.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/analytics/AnalyticsFile.h"
#include "outside/attribution/AttributionCallbacks.h"
#include "outside/remote-config/LocalRemoteConfig.h"

#include <gtest/gtest.h>

namespace {

struct DragConfig {
    std::string experiment = "default";
    double speed = 1;
    RECORD(DragConfig, (experiment), (speed))
};

class RemoteConfigTest : public testing::Test {
protected:
    // The game from its start to its end.
    struct Run {
        explicit Run(const TemporaryFolder& folder)
            : storages(folder.Path()),
              analytics(folder.Path() / "events"),
              client(MakeKept<LocalRemoteConfig>(folder.Path() / "values.json", storages)),
              service(MakeKept<RemoteConfigService>(*client)),
              factory(*service, storages, analytics),
              listener(analytics, attribution, storages, *service) {}

        StorageFactory storages;
        AnalyticsFile analytics;
        AttributionCallbacks attribution;
        std::shared_ptr<LocalRemoteConfig> client;
        std::shared_ptr<RemoteConfigService> service;
        RemoteConfigProviderFactory factory;
        ConversionDataListener listener;
    };

    RemoteConfigTest() { Clock::Get().Hold({}); }
    ~RemoteConfigTest() override { ResetProcessWide(); }

    void PlayFrames(int count = 4) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }
    // What was reported since the last call, without the times.
    std::string Reported() {
        std::string all = folder.Read("events"), news;
        for (const auto& line : std::views::split(std::string_view(all).substr(_read), '\n')) {
            const std::string_view text(line.begin(), line.end());
            if (!text.empty()) news += std::string(text.substr(text.find(',') + 1)) + '\n';
        }
        _read = all.size();
        return news;
    }

    TemporaryFolder folder;

private:
    std::size_t _read = 0;
};

TEST_F(RemoteConfigTest, AChangedValueWorksAtOnceAndIsReportedOnceOverAllRuns) {
    folder.Write("values.json",
                 R"({"drag": {"experiment": "fast", "speed": 2}, "theme": "wood", "count": "many"})");
    for (const int run : {1, 2}) {
        Run game(folder);
        const auto drag = game.factory.Create<DragConfig>("drag");
        const auto theme = game.factory.Create<std::string>("theme", "plain");
        const auto count = game.factory.Create<int>("count", 3);
        EXPECT_EQ(drag->GetConfig()->speed, run == 1 ? 1 : 2);
        game.service->Initialize();
        PlayFrames();
        EXPECT_EQ(drag->GetConfig()->speed, 2);
        EXPECT_EQ(theme->GetConfig(), "wood");
        EXPECT_EQ(count->GetConfig(), 3);  // "many" is none
        EXPECT_EQ(
            Reported(),
            run == 2
                ? ""
                : R"("event":"remote_config_change","parameters":{"parameter_name":"drag","parameter_value":"fast"}})"
                  "\n"
                  R"("event":"remote_config_change","parameters":{"parameter_name":"theme","parameter_value":"wood"}})"
                  "\n");
    }

    // The key is taken away again.
    folder.Write("values.json", "{}");
    Run game(folder);
    const auto drag = game.factory.Create<DragConfig>("drag");
    game.service->Initialize();
    EXPECT_EQ(drag->GetConfig()->speed, 2);
    PlayFrames();
    EXPECT_EQ(drag->GetConfig()->speed, 1);
    EXPECT_EQ(
        Reported(),
        R"("event":"remote_config_change","parameters":{"parameter_name":"drag","parameter_value":"default"}})"
        "\n");
}

TEST_F(RemoteConfigTest, TheFirstNewsOfWhereAnInstallCameFromFetchesAgain) {
    Run game(folder);
    game.listener.Initialize();
    game.service->Initialize();
    PlayFrames();
    const auto theme = game.factory.Create<std::string>("theme", "plain");
    EXPECT_EQ(theme->GetConfig(), "plain");

    folder.Write("values.json", R"({"theme": "for this campaign"})");
    game.attribution.OnConversionDataSuccess({{"af_status", "Non-organic"}, {"media_source", "shop"}});
    EXPECT_EQ(theme->GetConfig(), "plain");
    PlayFrames();
    EXPECT_EQ(theme->GetConfig(), "for this campaign");
    EXPECT_EQ(
        Reported(),
        R"("user_property":"install_source","value":"shop"})"
        "\n"
        R"("event":"appsflyer_conversion_data","parameters":{"source":"shop"}})"
        "\n"
        R"("event":"remote_config_change","parameters":{"parameter_name":"theme","parameter_value":"for this campaign"}})"
        "\n");

    game.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    Run next(folder);
    next.listener.Initialize();
    next.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    EXPECT_EQ(Reported(), "");
}

}  // namespace
