#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/OutsideInstaller.h"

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
            : scope(Scope::Build("game", nullptr,
                                 [&](ContainerBuilder& builder) {
                                     InstallOutside(builder, folder.Path(), folder.Path() / "values.json",
                                                    folder.Path() / "GameConfig.bin");
                                     InstallFramework(builder, folder.Path(),
                                                      [](std::string_view) { return std::nullopt; });
                                 })),
              configs(scope->Get<RemoteConfigProviderFactory>()),
              attribution(scope->Get<IConversionDataEvents>()) {}

        Scope::Owner scope;
        RemoteConfigProviderFactory& configs;
        IConversionDataEvents& attribution;
    };

    RemoteConfigTest() { Clock::Get().Hold({}); }
    ~RemoteConfigTest() override { ResetProcessWide(); }

    void PlayFrames(int count = 4) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }
    // What was reported since the last call: "event parameter=value\n".
    std::string Reported() {
        std::istringstream lines(folder.Read("Analytics/events.jsonl").substr(_read));
        std::string reported;
        for (std::string line; std::getline(lines, line); _read += line.size() + 1) {
            const JsonValue json = Json::Parse(line).Value();
            if (!json.contains("event")) continue;
            reported += json["event"].get<std::string>();
            for (const auto& [name, value] : json["parameters"].items())
                reported += ' ' + name + '=' + value.get<std::string>();
            reported += '\n';
        }
        return reported;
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
        const auto drag = game.configs.Create<DragConfig>("drag");
        const auto theme = game.configs.Create<std::string>("theme", "plain");
        const auto count = game.configs.Create<int>("count", 3);
        EXPECT_EQ(drag->GetConfig()->speed, run == 1 ? 1 : 2);
        PlayFrames();
        EXPECT_EQ(drag->GetConfig()->speed, 2);
        EXPECT_EQ(theme->GetConfig(), "wood");
        EXPECT_EQ(count->GetConfig(), 3);  // "many" is none
        EXPECT_EQ(Reported(), run == 2 ? ""
                                       : "remote_config_change parameter_name=drag parameter_value=fast\n"
                                         "remote_config_change parameter_name=theme parameter_value=wood\n");
    }

    // The key is taken away again.
    folder.Write("values.json", "{}");
    Run game(folder);
    const auto drag = game.configs.Create<DragConfig>("drag");
    EXPECT_EQ(drag->GetConfig()->speed, 2);
    PlayFrames();
    EXPECT_EQ(drag->GetConfig()->speed, 1);
    EXPECT_EQ(Reported(), "remote_config_change parameter_name=drag parameter_value=default\n");
}

TEST_F(RemoteConfigTest, NewValuesCountEvenIfTheyCannotBeStored) {
    for (const char* file : {"active_values", "remote_config_theme"})
        folder.Write(std::string("RemoteConfig/") + file + ".json.new/in the way", "");
    folder.Write("values.json", R"({"theme": "wood"})");
    Run game(folder);
    const auto theme = game.configs.Create<std::string>("theme", "plain");
    EXPECT_EQ(theme->GetConfig(), "plain");
    PlayFrames();
    EXPECT_EQ(theme->GetConfig(), "wood");
}

TEST_F(RemoteConfigTest, TheFirstNewsOfWhereAnInstallCameFromFetchesAgain) {
    Run game(folder);
    PlayFrames();
    const auto theme = game.configs.Create<std::string>("theme", "plain");
    EXPECT_EQ(theme->GetConfig(), "plain");

    folder.Write("values.json", R"({"theme": "for this campaign"})");
    game.attribution.OnConversionDataSuccess({{"af_status", "Non-organic"}, {"media_source", "shop"}});
    EXPECT_EQ(theme->GetConfig(), "plain");
    PlayFrames();
    EXPECT_EQ(theme->GetConfig(), "for this campaign");
    EXPECT_EQ(Reported(),
              "appsflyer_conversion_success media_source=shop\n"
              "appsflyer_conversion_data source=shop\n"
              "remote_config_change parameter_name=theme parameter_value=for this campaign\n");

    game.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    Run next(folder);
    next.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    EXPECT_EQ(Reported().find("appsflyer_conversion_data"), std::string::npos);
}

}  // namespace
