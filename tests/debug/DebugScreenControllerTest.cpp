/*
 * Tests the live-ops panel as it is reached through the debug overlay: F1, the More tab, then the
 * panel's button. Opening a view closes the panel, so Show() is called again before the next step
 * in it. The tests cover where in the navigation tree a view is placed, when a tab is refreshed,
 * and how a pinned variant decides what home contains.
 */
#include "debug/panel/DebugScreenController.h"

#include "core-play/BoardRun.h"
#include "debug/DebugTools.h"
#include "debug/panel/IDebugScreen.h"
#include "engine/device/Keyboard.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"
#include "events/saga/SagaMapPresenter.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <gtest/gtest.h>

namespace {

class DebugPanelTest : public testing::Test {
protected:
    DebugPanelTest() { AddDebugTools(); }

    // All elements of the tools with this text.
    static std::vector<UIText*> Texts(std::string_view text) {
        auto all = Scenes::Get().Lasting().FindAllBelow<UIText>();
        std::erase_if(all, [&](const UIText* each) { return each->Text() != text; });
        return all;
    }
    void Tap(const UIText& text) {
        const auto& rect = *text.Object().Find<UIRect>();
        if (auto* const scroll = text.Object().FindAbove<UIScroll>()) scroll->ShowInMiddle(rect);
        Canvas::LayOutAll();
        run.stage.Tap(rect.ScreenPoint({0.5f, 0.5f}));
        run.stage.Run(0.5);
    }

    // The overlay has to be closed when this is called, as F1 would otherwise close it.
    void Show() {
        Keyboard::Get().Press("F1");
        run.stage.Run(0.1);
        Tap(*Texts("More").front());
        Tap(*Texts("Live-ops panel").front());
        EXPECT_TRUE(Scenes::Get().Find<DebugScreenController>());
    }
    // The tree of open views comes before the catalog.
    void Choose(const char* view) { Tap(*Texts(view).front()); }
    void Open(const char* view) {
        Tap(*Texts(view).back());
        EXPECT_FALSE(Scenes::Get().Find<DebugScreenController>()) << "it would cover the view";
        EXPECT_TRUE(run.IsOpen(view));
    }

    BoardRun run;
};

// Counts its refreshes, so that a test can tell how often the panel called it.
struct CountingScreen final : Component, IDebugScreen, IRefreshableDebugScreen {
    std::string DisplayName() const override { return "Counter"; }
    SceneObject& Root() const override { return Object(); }
    void Refresh() override { ++count; }
    int count = 0;
};

}  // namespace

TEST_F(DebugPanelTest, OpensAnyPopupUnderTheViewThatWasTapped) {
    Show();
    EXPECT_EQ(Texts("nothing open").size(), 1u);
    Open("home");
    Show();
    Open("settings");
    Show();
    Choose("settings");
    EXPECT_EQ(Texts("popups open under  settings").size(), 1u);
    Open("language");
    auto& tree = run.Get<NavigationTree>();
    const auto views = tree.Snapshot();
    ASSERT_EQ(views.size(), 3u);
    EXPECT_EQ(views[2].id, "language");
    EXPECT_EQ(views[2].depth, 2);

    Show();
    EXPECT_EQ(Texts("1 screen · 2 popup — tap a node to open beneath it").size(), 1u);
    Texts("ACTIVE").front()->Object().FindAbove<UIScroll>()->SetOffset(0);
    run.stage.SavePicture("debug-panel");

    // Closes settings, on which language lies. Both leave the tree, so the one text "language"
    // that remains is the catalog's.
    tree.OnCloseAsked(views[1].node);
    run.stage.Run(1.1);
    EXPECT_EQ(Texts("popups open under  the active screen  (default)").size(), 1u);
    EXPECT_EQ(Texts("language").size(), 1u) << "it went with the view that it lay above";

    // With root chosen, the popup isn't placed under home, so its depth is 0 and not 1.
    Choose("root");
    Open("settings");
    EXPECT_EQ(tree.Snapshot().back().depth, 0);
}

TEST_F(DebugPanelTest, RefreshesOnlyTheShownTab) {
    // Made ahead of Show(), so that the panel has the tab when it opens. Being static, it outlasts
    // this test.
    static const DebugTab<CountingScreen> tab;
    Show();
    // Looked up while its tab is still hidden, to prove that two seconds in the background bring
    // no refresh.
    const auto& screen = *Scenes::Get().Lasting().FindBelow<CountingScreen>(true);
    run.stage.Run(2);
    EXPECT_EQ(screen.count, 0);
    Tap(*Texts("Counter").front());
    EXPECT_EQ(screen.count, 1);
    run.stage.Run(2);
    // Showing the tab refreshed it once right away. The half second inside Tap() and the two
    // seconds here make 2.5, which at one refresh a second adds two: 1 + 2 = 3.
    EXPECT_EQ(screen.count, 3);
}

TEST_F(DebugPanelTest, OpensAViewInItsPinnedVariant) {
    const auto hasMap = [] { return bool(Scenes::Get().Find<ViewOf<SagaMapParts>>()); };
    Show();
    // The variant is pinned before home is opened, as the choice decides how the view is built:
    // control comes without the map, remote with it.
    Tap(*Texts("control").front());
    Open("home");
    EXPECT_FALSE(hasMap());
    Show();
    Tap(*Texts("remote").front());
    Open("home");
    EXPECT_TRUE(hasMap()) << "the player's own variant";
}
