/*
 * Checks when remote config values take effect and which changes are reported, with values.json in
 * a temporary folder as the remote side. A Run is one run of the game, and a later Run on the same
 * folder starts with the values that an earlier one fetched. A provider first returns the stored
 * value or its default. PlayFrames then lets the fetch finish, after which the same provider
 * returns the new value and the event file lists the change.
 */
#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/OutsideInstaller.h"
#include "outside/SentEvents.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

struct DragConfig {
    // For a record, the change event carries this member instead of the whole value: "drag" is
    // reported as "fast", without its speed.
    std::string experiment = "default";
    double speed = 1;
    RECORD(DragConfig, (experiment), (speed))
};

class RemoteConfigTest : public testing::Test {
protected:
    // One run of the game.
    struct Run {
        explicit Run(const TemporaryFolder& folder)
            : scope(Scope::Build("game", nullptr,
                                 [&](ContainerBuilder& builder) {
                                     RegisterOutside(builder, folder.Path(), folder.Path() / "values.json",
                                                     folder.Path() / "GameConfig.bin");
                                     RegisterFramework(builder, folder.Path(),
                                                       [](std::string_view) { return std::nullopt; });
                                 })),
              configs(scope->Get<RemoteConfigProviderFactory>()),
              attribution(scope->Get<IConversionDataEvents>()) {}

        // Has to stay the first member: members are initialized in the order of their declaration,
        // and both references below are taken from the scope.
        Scope::Owner scope;
        RemoteConfigProviderFactory& configs;
        IConversionDataEvents& attribution;
    };

    RemoteConfigTest() { Clock::Get().Hold({}); }
    ~RemoteConfigTest() override { ResetProcessWide(); }

    // Four frames move the clock by 0.4 seconds in all. It advances before each frame, so that the
    // frame sees the new time.
    void PlayFrames(int count = 4) {
        for (int i = 0; i < count; ++i) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
    }

    TemporaryFolder folder;
    // Declared after the folder, whose path it needs. It belongs to the test and not to a Run, so
    // it counts across runs.
    NewlySentEvents events{folder.Path()};
};

// The doubled braces are how fmt prints single ones.
std::string Change(std::string_view name, std::string_view value) {
    return fmt::format(R"(remote_config_change {{"parameter_name":"{}","parameter_value":"{}"}})", name,
                       value);
}

TEST_F(RemoteConfigTest, ChangedValuesApplyAtOnceAndAreReportedOnce) {
    folder.Write("values.json",
                 R"({"drag": {"experiment": "fast", "speed": 2}, "theme": "wood", "count": "many"})");
    // The first run has nothing stored, so the speed goes from the default 1 to 2 while it plays.
    // The second one begins with the stored 2, and as the fetch brings nothing new, it reports
    // nothing.
    for (const int run : {1, 2}) {
        Run game(folder);
        const auto drag = game.configs.Create<DragConfig>("drag");
        const auto theme = game.configs.Create<std::string>("theme", "plain");
        const auto count = game.configs.Create<int>("count", 3);
        EXPECT_EQ(drag->GetConfig()->speed, run == 1 ? 1 : 2);
        PlayFrames();
        EXPECT_EQ(drag->GetConfig()->speed, 2);
        EXPECT_EQ(theme->GetConfig(), "wood");
        EXPECT_EQ(count->GetConfig(), 3);  // "many" isn't a number
        const auto reported = events.Take();
        if (run == 1)
            EXPECT_THAT(reported, ElementsAre(Change("drag", "fast"), Change("theme", "wood")));
        else
            EXPECT_THAT(reported, IsEmpty());
    }

    // The keys are removed again.
    folder.Write("values.json", "{}");
    // The stored values still apply until the fetch shows that the keys are gone. Then each
    // provider falls back to its default, which is reported like any other change.
    Run game(folder);
    const auto drag = game.configs.Create<DragConfig>("drag");
    const auto theme = game.configs.Create<std::string>("theme");
    EXPECT_EQ(drag->GetConfig()->speed, 2);
    PlayFrames();
    EXPECT_EQ(drag->GetConfig()->speed, 1);
    EXPECT_EQ(theme->GetConfig(), "");
    EXPECT_THAT(events.Take(), ElementsAre(Change("drag", "default"), Change("theme", "")));
}

TEST_F(RemoteConfigTest, NewValuesApplyEvenIfTheyCannotBeStored) {
    // Each path puts a file inside a folder whose name ends in ".json.new", so no file of that
    // name can be written there.
    for (const char* file : {"active_values", "remote_config_theme"})
        folder.Write(std::string("RemoteConfig/") + file + ".json.new/in the way", "");
    folder.Write("values.json", R"({"theme": "wood"})");
    Run game(folder);
    const auto theme = game.configs.Create<std::string>("theme", "plain");
    EXPECT_EQ(theme->GetConfig(), "plain");
    PlayFrames();
    EXPECT_EQ(theme->GetConfig(), "wood");
}

TEST_F(RemoteConfigTest, FirstAttributionTriggersAnotherFetch) {
    Run game(folder);
    // Lets the fetch at the start finish without any values, so that the new theme below can only
    // come from a later one.
    PlayFrames();
    const auto theme = game.configs.Create<std::string>("theme", "plain");
    EXPECT_EQ(theme->GetConfig(), "plain");

    folder.Write("values.json", R"({"theme": "for this campaign"})");
    game.attribution.OnConversionDataSuccess({{"af_status", "Non-organic"}, {"media_source", "shop"}});
    // The attribution only starts the fetch. The value changes during the next frames.
    EXPECT_EQ(theme->GetConfig(), "plain");
    PlayFrames();
    EXPECT_EQ(theme->GetConfig(), "for this campaign");
    EXPECT_THAT(events.Take(), ElementsAre(R"(appsflyer_conversion_success {"media_source":"shop"})",
                                           R"(appsflyer_conversion_data {"source":"shop"})",
                                           Change("theme", "for this campaign")));

    // Neither another attribution in the same run nor one in the next run counts as the first
    // again. Both log their success, but no conversion data and no config change follow.
    game.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    Run next(folder);
    next.attribution.OnConversionDataSuccess({{"media_source", "elsewhere"}});
    EXPECT_THAT(events.Take(), Each(StartsWith("appsflyer_conversion_success ")));
}

}  // namespace
