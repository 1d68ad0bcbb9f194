/*
 * Builds the lobby icons from three sample services and checks which icons exist, in which order,
 * and which of them react to taps. The layout names the features of each column, the features
 * model says whether each is known and unlocked, and each ILobbyFeature supplies the picture and
 * the state. The test puts them into a scope of their own beneath the scene's services,
 * instantiates a home object in it, and later changes a feature's state to see the view follow.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "core-play/BoardRun.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/features/FeaturesModel.h"
#include "screens/home/LobbyIconsView.h"

#include <gtest/gtest.h>

namespace {

// Its state is public so that the test can change it while the view is alive, and opened counts
// the calls of Open. The strings are kept as pointers, so they must outlive the feature, as
// literals do.
struct SampleFeature final : ILobbyFeature {
    SampleFeature(const char* id, const char* icon, LobbyIconState state)
        : id(id), icon(icon), state(state) {}
    FeatureId Id() const override { return FeatureId(id); }
    Sprite Icon() const override { return icon; }
    LobbyIconState GetState() const override { return state; }
    void Open() override { ++opened; }

    const char *id, *icon;
    LobbyIconState state;
    int opened = 0;
};

// The features of the test. Those that unlock at level 10 or later are locked.
struct SampleFeatures final : IFeaturesModel {
    Result<FeatureInfo, FeaturesInfoError> GetFeature(const FeatureId& id) const override {
        using Answer = Result<FeatureInfo, FeaturesInfoError>;
        const auto found = levels.find(id.ToString());
        // DailyMission isn't in the map and so ends here, although the layout lists it and a
        // feature is registered for it.
        if (found == levels.end()) return Answer::Failure(FeaturesInfoError::FeatureNotFound);
        return Answer::Success({id, found->second, found->second < 10, true});
    }
    std::map<std::string, int> levels{{"LuckyWheel", 1},
                                      {"DailyReward", 30},
                                      {"CoffeeBreak", 1},
                                      {"BeginnerBonus", 6},
                                      {"WeeklyReward", 1}};
};

// Lists the daily reward on both sides.
struct SampleLayout final : IConfigProvider<SharedGameConfig> {
    std::shared_ptr<const SharedGameConfig> GetConfig() override {
        // Turns any number of literals into a vector of FeatureId, whose element type is deduced
        // from the elements.
        const auto ids = [](auto... id) { return std::vector{FeatureId(id)...}; };
        SharedGameConfig config;
        config.lobbyConfig.featureIcons = std::make_shared<const FeatureIconsConfig>(
            FeatureIconsConfig{.left = ids("DailyReward", "LuckyWheel", "BeginnerBonus"),
                               .right = ids("DailyMission", "CoffeeBreak", "DailyReward")});
        return std::make_shared<const SharedGameConfig>(std::move(config));
    }
};

}  // namespace

TEST(LobbyIconsView, StandInTheirColumnsAndOpenWhatIsUnlocked) {
    BoardRun run;
    SampleFeatures features;
    SampleLayout layout;
    SampleFeature wheel("LuckyWheel", "home/icon_wheel", {.hasNews = true});
    SampleFeature pack("DailyReward", "home/icon_pack", {.hasNews = true});
    SampleFeature coffee("CoffeeBreak", "home/icon_coffee", {.tag = "7/10", .tagFilling = 0.7f});
    SampleFeature bonus("BeginnerBonus", "home/icon_bonus", {.isShown = false});
    SampleFeature unknown("DailyMission", "home/icon_missions", {});
    // The services are registered as existing objects, not created by the scope. They are declared
    // before it and so are destroyed after it.
    const auto scope = Scope::Build(
        "home", dynamic_cast<Scope*>(&Scenes::Get().Services()), [&](ContainerBuilder& services) {
            services.AddExisting(features).As<IFeaturesModel>();
            services.AddExisting(layout).As<IConfigProvider<SharedGameConfig>>();
            for (SampleFeature* feature : {&wheel, &pack, &coffee, &bonus, &unknown})
                services.AddExisting(*feature).As<ILobbyFeature>();
        });
    SceneObject& home = Instantiate({"Home",
                                     [](SceneObject& root) {
                                         root.Add<Canvas>({.order = 50});
                                         AddLobbyIcons(root);
                                     }},
                                    Scenes::Get().Root(), {.services = &*scope});
    run.stage.Run(0.2);
    run.stage.SavePicture("lobby-icons");
    std::string icons;
    // The left list gives LuckyWheel and BeginnerBonus, the right one CoffeeBreak and DailyReward.
    // DailyReward is also first on the left, but its later place on the right wins. BeginnerBonus
    // has an object even while it isn't shown, and DailyMission has none.
    for (int i = 0; i < home.Child(0).ChildCount(); ++i) icons += home.Child(0).Child(i).Name() + ' ';
    EXPECT_EQ(icons, "LuckyWheel BeginnerBonus CoffeeBreak DailyReward ") << "each where it is listed last";
    const auto tap = [&](const char* id) {
        run.stage.Tap(
            home.FindChild(std::string("LobbyIconsView/") + id)->Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
    };
    tap("LuckyWheel");
    tap("DailyReward");
    tap("BeginnerBonus");
    EXPECT_EQ(wheel.opened, 1);
    EXPECT_EQ(pack.opened, 0) << "it is locked";
    EXPECT_EQ(bonus.opened, 0) << "it isn't shown";
    EXPECT_FALSE(home.FindChild("LobbyIconsView/DailyMission"));
    // Nothing tells the view about this change, so it has to notice by itself within the 1.1 s
    // that follow.
    bonus.state.isShown = true;
    run.stage.Run(1.1);
    tap("BeginnerBonus");
    EXPECT_EQ(bonus.opened, 1);
    // Home was built on the scope and the sample objects, which are locals of this test. It is
    // destroyed first and gets a frame while they still exist.
    home.Destroy();
    run.stage.Frame();
}
