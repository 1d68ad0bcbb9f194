#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "events/collect/CollectEventService.h"
#include "framework/storage/StorageFactory.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "stage/Stage.h"
#include "ui-framework/navigation/Navigation.h"

#include <gtest/gtest.h>

// Everything that can be opened, in the running game: look at the pictures in build/pictures/views.
TEST(AllViews, OpenAndClose) {
    Stage stage;
    // Without a break its popup would close at once.
    const DateTime breakEnd = DateTime::Now() + 30min;
    StorageFactory(stage.DataFolder())
        .Create<CoffeeBreakData>("CoffeeBreak/data", {})
        ->Save({.breakEndTicks = breakEnd.Ticks()});
    Scenes::Get().BuildApplication("Game", &ProjectLifetimeScope);
    stage.Play(BootScene(GameScene()));
    stage.Run(2);

    Resolver& services = Scenes::Get().Services();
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
            stage.Run(1.5);
            stage.SavePicture("views/" + entry.id + (variant.key == "control" ? "" : "-" + variant.key));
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
