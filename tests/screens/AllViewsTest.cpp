#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "engine/device/Device.h"
#include "events/collect/CollectEventService.h"
#include "framework/storage/StorageFactory.h"
#include "framework/texts/ITexts.h"
#include "outside/ads/TestAds.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "stage/Stage.h"
#include "ui-framework/navigation/Navigation.h"

#include <gtest/gtest.h>

namespace {

struct Phone {
    const char* name;
    glm::vec2 screen;
    // What a notch takes at the top, and the system's own bar at the bottom.
    float notch = 0;
    float bar = 0;
};
constexpr Phone Phones[] = {
    {"small", {720, 1280}}, {"long", {1080, 2640}, 110, 60}, {"tablet", {1620, 2160}}};

class AllViews : public testing::TestWithParam<std::tuple<Phone, const char*>> {};

std::string NameOf(const testing::TestParamInfo<AllViews::ParamType>& info) {
    return fmt::format("{}_{}", std::get<0>(info.param).name, std::get<1>(info.param));
}

}  // namespace

INSTANTIATE_TEST_SUITE_P(On, AllViews,
                         testing::Combine(testing::ValuesIn(Phones), testing::Values("en", "de")), NameOf);

// Everything that can be opened, in the running game: look at the pictures in build/pictures/views.
TEST_P(AllViews, OpenAndClose) {
    const auto& [phone, language] = GetParam();
    Stage stage;
    TestAds::Get().fills = true;
    Device::Get().SetScreen(phone.screen,
                            {{0, phone.bar}, phone.screen - glm::vec2(0, phone.notch + phone.bar)});
    // Without a break its popup would close at once.
    const DateTime breakEnd = DateTime::Now() + 30min;
    StorageFactory(stage.DataFolder())
        .Create<CoffeeBreakData>("CoffeeBreak/data", {})
        ->Save({.breakEndTicks = breakEnd.Ticks()});
    Scenes::Get().BuildApplication("Game", &ProjectLifetimeScope);
    stage.Play(BootScene(GameScene()));
    stage.Run(2);

    Resolver& services = Scenes::Get().Services();
    services.Get<ITexts>().ChooseLanguage(language);
    auto& tree = services.Get<NavigationTree>();
    services.Get<CollectEventService>().StartNextEvent();
    services.Get<CollectEventService>().MarkIntroShown();
    for (const ViewEntry& entry : services.Get<ViewCatalog>().Entries()) {
        for (const ViewVariant& variant : entry.variants) {
            SCOPED_TRACE(entry.id + " " + variant.key);
            const bool isScreen = entry.kind == ViewKind::Screen;
            services.Get<NavigationDispatcher>().Enqueue(
                {.kind = isScreen ? NavigationRequest::Kind::Screen : NavigationRequest::Kind::Popup,
                 .id = entry.id,
                 .variantKey = variant.key});
            ASSERT_TRUE(stage.RunUntil([&] { return tree.IsOpen(entry.id); }, 1));
            stage.Run(1.1);
            stage.SavePicture(fmt::format("views/{}-{}/{}{}", phone.name, language, entry.id,
                                          variant.key == "control" ? "" : "-" + variant.key));
            while (!tree.Snapshot().empty()) {
                tree.OnCloseAsked(tree.Snapshot().back().node);
                stage.Frame();
                stage.Frame();
            }
            stage.Run(1);
        }
    }
    EXPECT_FALSE(stage.HasLogged("There is no text"));
}
