/*
 * Boots the real game on simulated phones and walks through the navigation catalog, opening and
 * closing each variant of each view. One test does this per phone and language, saves pictures and
 * looks for missing texts in the log. The other opens views twice: first to learn where the
 * buttons come to rest, then to check that the same points hit them after a single frame. Both
 * rely on a helper that prepares the game's state before boot and leaves no view open between two
 * entries.
 */
#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "events/collect/CollectEventModel.h"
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
    // The heights of the notch at the top and of the system bar at the bottom.
    float notch = 0;
    float bar = 0;
};
constexpr Phone Phones[] = {
    {"small", {720, 1280}}, {"long", {1080, 2640}, 110, 60}, {"tablet", {1620, 2160}}};

// The running game, with content for every view.
class ViewsRun {
public:
    explicit ViewsRun(const Phone& phone) {
        TestAds::Get().fills = true;
        // The usable area starts above the system bar and loses both heights: on the long phone it
        // begins at y = 60 and is 2640 - 110 - 60 = 2470 high.
        Device::Get().SetScreen(phone.screen,
                                {{0, phone.bar}, phone.screen - glm::vec2(0, phone.notch + phone.bar)});
        // The popup of the coffee break would close at once without a break.
        const DateTime breakEnd = DateTime::Now() + 30min;
        // Must be on disk before the application is built and booted below, so that the game
        // starts with a break that is still running.
        StorageFactory(stage.DataFolder())
            .Create<CoffeeBreakData>("CoffeeBreak/data", {})
            ->Save({.breakEndTicks = breakEnd.Ticks()});
        Scenes::Get().BuildApplication("Game", &ProjectLifetimeScope);
        stage.Play(BootScene(GameScene()));
        stage.Run(2);
        services = &Scenes::Get().Services();
        services->Get<CollectEventModel>().StartNextEvent();
        services->Get<CollectEventModel>().MarkIntroShown();
    }

    // Goes through the dispatcher as a request and runs frames until the navigation tree lists the
    // view. Returns false if that takes longer than the limit of 1 second.
    bool Open(const ViewEntry& entry, const ViewVariant& variant) {
        const bool isScreen = entry.kind == ViewKind::Screen;
        services->Get<NavigationDispatcher>().Enqueue(
            {.kind = isScreen ? NavigationRequestKind::Screen : NavigationRequestKind::Popup,
             .id = entry.id,
             .variantKey = variant.key});
        return stage.RunUntil([&] { return services->Get<NavigationTree>().IsOpen(entry.id); }, 1);
    }
    // Asks the last node of the tree to close and reads the tree anew after two frames, since a
    // close can change it. Ends only when the tree is empty, so each view has to obey the request.
    void CloseAll() {
        auto& tree = services->Get<NavigationTree>();
        while (!tree.Snapshot().empty()) {
            tree.OnCloseAsked(tree.Snapshot().back().node);
            stage.Frame();
            stage.Frame();
        }
        stage.Run(1);
    }

    Stage stage;
    // Null until the constructor has booted the game; the services belong to the scenes, not to
    // this class.
    Resolver* services = nullptr;
};

class AllViews : public testing::TestWithParam<std::tuple<Phone, const char*>> {};

// GoogleTest accepts only letters, digits and underscores here, and names must be unique:
// "small_en", "tablet_de".
std::string NameOf(const testing::TestParamInfo<AllViews::ParamType>& info) {
    return fmt::format("{}_{}", std::get<0>(info.param).name, std::get<1>(info.param));
}

}  // namespace

INSTANTIATE_TEST_SUITE_P(On, AllViews,
                         testing::Combine(testing::ValuesIn(Phones), testing::Values("en", "de")), NameOf);

// Opens every view in the running game and saves its picture in build/pictures/views.
TEST_P(AllViews, OpenAndClose) {
    const auto& [phone, language] = GetParam();
    ViewsRun run(phone);
    run.services->Get<ITexts>().ChooseLanguage(language);
    for (const ViewEntry& entry : run.services->Get<NavigationCatalog>().Entries()) {
        for (const ViewVariant& variant : entry.variants) {
            SCOPED_TRACE(entry.id + " " + variant.key);
            ASSERT_TRUE(run.Open(entry, variant));
            run.stage.Run(1.1);
            // The control variant gets the plain name, as in "views/long-de/settings"; others add
            // their key, so pictures don't overwrite each other.
            run.stage.SavePicture(fmt::format("views/{}-{}/{}{}", phone.name, language, entry.id,
                                              variant.key == "control" ? "" : "-" + variant.key));
            run.CloseAll();
        }
    }
    // Checked once after the loop, so it covers the texts of all views opened in this language.
    EXPECT_FALSE(run.stage.HasLogged("There is no text"));
}

// The path of an object below its view.
static std::string PathOf(const SceneObject& object) {
    const SceneObject* above = object.Parent();
    // Ends the recursion at the view itself or at a root. A button with index 2 in a panel with
    // index 0 gives "/Panel0/Close2"; the indexes tell siblings of the same name apart.
    if (!above || object.Find<ViewBehaviour>()) return "";
    return fmt::format("{}/{}{}", PathOf(*above), object.Name(), object.SiblingIndex());
}

// Players tap before a view has arrived, so buttons must be in place at once. Only those of small gifts move.
TEST(Views, AnswerFromTheirFirstFrame) {
    ViewsRun run(Phones[0]);
    struct Place {
        // A path rather than a pointer, because the view is closed and opened again before the
        // comparison.
        std::string path;
        glm::vec2 middle;
    };
    for (const ViewEntry& entry : run.services->Get<NavigationCatalog>().Entries()) {
        for (const ViewVariant& variant : entry.variants) {
            if (entry.id == "lucky_wheel" || entry.id == "pack_reward") continue;
            SCOPED_TRACE(entry.id + " " + variant.key);
            ASSERT_TRUE(run.Open(entry, variant));
            run.stage.Run(1);
            std::vector<Place> buttons;
            for (Button* button : Scenes::Get().FindAll<Button>()) {
                const auto* rect = button->Object().Find<UIRect>();
                if (!button->Object().FindAbove<ViewBehaviour>() || !button->IsInteractable() || !rect)
                    continue;
                const glm::vec2 middle = rect->ScreenPoint({0.5f, 0.5f});
                // Keeps a button only if a tap on its middle reaches it once the view has settled.
                // One that is covered even then would fail the second check for no reason.
                if (Canvas::HitAt(middle).target == &button->Object())
                    buttons.push_back({PathOf(button->Object()), middle});
            }
            run.CloseAll();
            ASSERT_TRUE(run.Open(entry, variant));
            // Just one frame, so an entrance animation has hardly begun and a button that slides
            // in would still be elsewhere.
            run.stage.Frame();
            for (const auto& [path, middle] : buttons) {
                const SceneObject* const hit = Canvas::HitAt(middle).target;
                EXPECT_EQ(hit ? PathOf(*hit) : "nothing", path);
            }
            run.CloseAll();
        }
    }
}
