/*
 * Saves pictures of a full board and of the home screen in several themes, for comparison by eye.
 * Themes are set by overriding the providers from which the views take their parts. The board is
 * loaded again after the overrides, while the home screen stays open and only has its background
 * spawned anew.
 */
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/BoardRun.h"
#include "screens/home/HomeScreenBackgroundSpawner.h"

#include <gtest/gtest.h>

// A board with every kind of element.
constexpr const char* FullBoard =
    "v1;g=7,10;e=3F7FFFFFFFCFFFFFBF;p=301:RE3@0,7#YE3|3:BL1@5,9m2|1:RE1@3,8o|3:BL2@5,7$OR1|302:PU2@3,5|"
    "1:DG1@6,5|203:LG2@5,3i2|10101:CY3@0,0=V|203:PI2@2,1*|3:RB1@5,1|3:OR2@4,0;s=10+11;k=1:1@2,5;x=CY@0,3;"
    "b=CY@1,9|YE@2,9|BL@4,8|PU@2,7|OR@0,6|YE@1,6|DG@5,6|RE@0,5?OR|LG@1,5|PU@5,5|DG@1,3|CY@2,3^|PI@4,3*|"
    "RB@4,2|LG@6,2|PI@1,1*|OR@2,0;d=BD@3,9(BL+YE+BL)|TU@3,3(RE+CY+RE)";

// Saves a picture of each theme, to be checked after visual changes: build/pictures/theme_….png.
TEST(ThemeGallery, ShowsABoardInEachTheme) {
    struct Case {
        std::string name, balls, background, obstacle, tile, pieces, palette;
    };
    // A look may mix themes: asian_warm takes its balls and background from asian_wood, its
    // obstacles and tiles from asian_warm and its colours from the palette asian.
    const Case cases[] = {
        {"asian_wood", "asian_wood", "asian_wood", "asian_wood", "asian_wood", "", "asian"},
        {"asian_green", "asian_green", "asian_green", "asian_green", "asian_white", "", "asian"},
        {"asian_warm", "asian_wood", "asian_wood", "asian_warm", "asian_warm", "", "asian"},
        {"asian_white", "", "asian_wood", "asian_wood", "asian_white", "", "asian"},
        {"ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals"},
        {"vector_crystal_home", "", "vector_crystal_home", "", "", "", ""},
    };
    // One run serves all cases, so each case has to set every provider, or it would inherit the
    // theme of the case before.
    BoardRun run;
    for (const Case& test : cases) {
        run.Get<BoardViewBallsProvider>().OverrideTheme(test.balls);
        run.Get<BoardViewBackgroundProvider>().OverrideTheme(test.background);
        run.Get<BoardViewObstacleProvider>().OverrideTheme(test.obstacle);
        // Dispensers have a provider of their own but follow the theme of the obstacles.
        run.Get<BoardViewDispenserProvider>().OverrideTheme(test.obstacle);
        run.Get<BoardViewTileProvider>().OverrideTheme(test.tile);
        run.Get<BoardViewPieceProvider>().OverrideTheme(test.pieces);
        run.Get<PiecesPaletteProvider>().OverrideTheme(test.palette);
        run.Load(FullBoard);
        // The picture is taken with a finger on the board, which is lifted again before the next
        // case loads its board.
        run.Press({4, 5});
        run.stage.Run(0.3);
        run.stage.SavePicture("theme_" + test.name);
        run.stage.Release();
    }
}

TEST(ThemeGallery, ShowsTheHomeScreenInEachTheme) {
    BoardRun run;
    run.Get<NavigationDispatcher>().Enqueue(
        {.kind = NavigationRequestKind::Screen, .id = "home", .variantKey = "control"});
    // Without the home screen there is no spawner to find below, so the test must stop here.
    ASSERT_TRUE(run.WaitFor("home"));
    // Elements become std::string, because the name of the picture is joined with +, which two
    // character pointers don't allow.
    for (const std::string theme : {"vector_crystal", "asian_wood", "asian_green"}) {
        run.Get<HomeScreenBackgroundProvider>().OverrideTheme(theme);
        // The background on screen was made before the override, so it has to be spawned again to
        // show the new theme.
        Scenes::Get().Find<HomeScreenBackgroundSpawner>()->RespawnBackground();
        run.stage.Run(1);
        run.stage.SavePicture("home_" + theme);
    }
}
