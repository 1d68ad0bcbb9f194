/*
 * Adds dropdowns that replace the themes of the board view's parts, all at once or one by one. A
 * choice goes as an override to the provider of a part, and then the level restarts or a
 * background is spawned again to show it. The first option of each dropdown passes an empty theme,
 * which gives the part back to its configuration. Providers are looked up at the time of the
 * choice, so the page can be built before the game has any.
 */
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/level/BoardBackground.h"
#include "core-play/level/GameController.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "screens/home/HomeScreenBackgroundSpawner.h"

#include <algorithm>

constexpr const char* ConfigOption = "<config>";  // stands for the configured theme

namespace {

// A theme for the whole game, composed of the themes of its parts.
struct BoardViewGlobalTheme {
    // GlobalThemes fills these fields by position, so a change of their order must be made there
    // too.
    std::string_view id, balls, background, obstacle, dispenser, piece, tile, home, palette;
};
// An id names a mixture and need not match its parts: "asian_warm" takes its balls from
// "asian_wood" and its palette from "asian".
constexpr BoardViewGlobalTheme GlobalThemes[] = {
    {"vector_crystal", "vector_crystal", "vector_crystal", "vector_crystal", "vector_crystal",
     "vector_crystal", "vector_crystal", "vector_crystal", "vector_crystal"},
    {"asian_wood", "asian_wood", "asian_wood", "asian_wood", "asian_wood", "vector_crystal", "asian_wood",
     "asian_wood", "asian"},
    {"asian_green", "asian_green", "asian_green", "asian_green", "asian_green", "vector_crystal",
     "asian_white", "asian_wood", "asian"},
    {"asian_warm", "asian_wood", "asian_wood", "asian_warm", "asian_warm", "vector_crystal", "asian_warm",
     "asian_wood", "asian"},
    {"ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals", "ai_animals",
     "vector_crystal", "ai_animals"},
};

// Restarts the level to apply the theme. At home, which a new level would close, Play does so.
void ShowBoard() {
    auto* const game = Scenes::Get().Find<GameController>(true);
    if (game && game->HasLevel() && !game->IsLeft()) game->LoadCurrentLevel();
}
template <class Spawner>
void ShowBackground() {
    if (auto* const background = Scenes::Get().Find<Spawner>(true)) background->RespawnBackground();
}

// Returns false while the game is still starting. An empty theme restores the configured one.
template <class Provider>
bool Override(std::string_view theme) {
    auto* const provider = Scenes::Get().Services().Find<Provider>();
    if (provider) provider->OverrideTheme(std::string(theme));
    return provider != nullptr;
}

// Sets all parts before it refreshes anything, so the level restarts once and not once per part.
// Unlike AddPart, it refreshes even if a provider was not found.
void ChooseEverywhere(int, const std::string& id) {
    // "<config>" is not among the ids, so it leads to a theme of empty names, with which each
    // Override below restores the configured theme.
    const auto* const found = std::ranges::find(GlobalThemes, id, &BoardViewGlobalTheme::id);
    const BoardViewGlobalTheme theme = found != std::end(GlobalThemes) ? *found : BoardViewGlobalTheme{};
    Override<BoardViewBallsProvider>(theme.balls);
    Override<BoardViewBackgroundProvider>(theme.background);
    Override<BoardViewObstacleProvider>(theme.obstacle);
    Override<BoardViewDispenserProvider>(theme.dispenser);
    Override<BoardViewPieceProvider>(theme.piece);
    Override<BoardViewTileProvider>(theme.tile);
    Override<HomeScreenBackgroundProvider>(theme.home);
    Override<PiecesPaletteProvider>(theme.palette);
    ShowBoard();
    ShowBackground<BoardBackground>();
    ShowBackground<HomeScreenBackgroundSpawner>();
}

template <class Provider>
void AddPart(DebugToolBuilder& tools, std::string label, std::vector<std::string> themes,
             void (*refresh)() = &ShowBoard) {
    // The callback recognises this option by its text, so no real theme may have the same name.
    themes.insert(themes.begin(), ConfigOption);
    tools.AddDropdown(std::move(label), std::move(themes), [refresh](int, const std::string& option) {
        // Without a provider nothing was changed, so the level is not restarted for nothing.
        if (Override<Provider>(option == ConfigOption ? "" : option)) refresh();
    });
}

const DebugPage page([](DebugToolBuilder& tools) {
    std::vector<std::string> everywhere{ConfigOption};
    for (const BoardViewGlobalTheme& theme : GlobalThemes) everywhere.emplace_back(theme.id);
    tools.Group("Board View", "Visual").AddDropdown("Global Theme", std::move(everywhere), &ChooseEverywhere);
    // A background can be replaced by itself, so this part and the next pass their own refresh and
    // leave the running level alone.
    AddPart<BoardViewBackgroundProvider>(
        tools, "background", {"vector_crystal", "vector_crystal_home", "asian_wood", "asian_green"},
        &ShowBackground<BoardBackground>);
    AddPart<HomeScreenBackgroundProvider>(tools, "home_background",
                                          {"vector_crystal", "asian_wood", "asian_green"},
                                          &ShowBackground<HomeScreenBackgroundSpawner>);
    AddPart<BoardViewBallsProvider>(tools, "board_ball", {"vector_crystal", "asian_wood", "asian_green"});
    AddPart<BoardViewObstacleProvider>(tools, "obstacle",
                                       {"vector_crystal", "asian_wood", "asian_green", "asian_warm"});
    AddPart<BoardViewTileProvider>(tools, "tile",
                                   {"vector_crystal", "asian_wood", "asian_warm", "asian_white"});
    AddPart<BoardViewDispenserProvider>(tools, "dispenser",
                                        {"vector_crystal", "asian_wood", "asian_green", "asian_warm"});
    AddPart<BoardViewPieceProvider>(tools, "piece", {"vector_crystal"});
    AddPart<PiecesPaletteProvider>(tools, "pieces_palette", {"vector_crystal", "asian"});
});

}  // namespace
