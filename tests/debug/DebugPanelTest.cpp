/*
 * Opens views from the debug panel and follows them in the navigation tree, from an empty game to
 * a popup on a popup. The lambdas find entries by their text, and the panel is shown anew after
 * each opening because it closes itself then.
 */
#include "debug/panel/DebugPanel.h"

#include "core-play/BoardRun.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"

#include <gtest/gtest.h>

TEST(DebugPanel, OpensAnyPopupUnderTheViewThatWasTapped) {
    BoardRun run;
    const auto show = [&] {
        DebugPanel::Show();
        run.stage.Run(0.1);
    };
    // Calls DebugPanel::Show() too, so it can't serve to check that the panel is closed.
    const auto texts = [](std::string_view text) {
        auto all = DebugPanel::Show().Object().FindAllBelow<UIText>();
        std::erase_if(all, [&](const UIText* each) { return each->Text() != text; });
        return all;
    };
    const auto tap = [&](const UIText& text) {
        const auto& rect = *text.Object().Find<UIRect>();
        text.Object().FindAbove<UIScroll>()->ShowInMiddle(rect);
        run.stage.Frame();
        run.stage.Tap(rect.ScreenPoint({0.5f, 0.5f}));
        run.stage.Run(0.5);
    };
    // The tree stands above the catalog.
    const auto choose = [&](const char* view) { tap(*texts(view).front()); };
    const auto open = [&](const char* view) {
        tap(*texts(view).back());
        EXPECT_FALSE(Scenes::Get().Find<DebugPanel>()) << "one sees what was opened";
        EXPECT_TRUE(run.IsOpen(view));
    };
    const auto& tree = run.Get<NavigationTree>();

    show();
    EXPECT_TRUE(texts("nothing open").size() == 1);
    open("home");
    show();
    open("settings");
    show();
    choose("settings");
    EXPECT_EQ(texts("popups open under  settings").size(), 1u);
    open("language");
    const auto views = tree.Snapshot();
    ASSERT_EQ(views.size(), 3u);
    EXPECT_EQ(views[2].id, "language");
    // home is at depth 0, settings at 1 and language at 2, since settings was chosen before
    // language was opened.
    EXPECT_EQ(views[2].depth, 2);

    show();
    EXPECT_EQ(texts("1 screen · 2 popup — tap a node to open beneath it").size(), 1u);
    Scenes::Get().Find<DebugPanel>()->Object().FindBelow<UIScroll>()->SetOffset(0);
    run.stage.SavePicture("debug-panel");
    // Closing the chosen view ends the choice, so the panel must fall back to the active screen.
    run.Get<NavigationTree>().OnCloseAsked(views[1].node);
    run.stage.Run(1.1);
    EXPECT_EQ(texts("popups open under  the active screen  (default)").size(), 1u);
}
