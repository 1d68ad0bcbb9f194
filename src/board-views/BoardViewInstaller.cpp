/*
 * Registers a provider for each part of the board and one for the palettes of the pieces. The
 * table of themes states which parts a theme covers and how its skin differs from the default. For
 * each part, one Add collects the themes that cover it, builds their templates from the skins and
 * hands the library to the other Add, which registers a factory for the provider. The templates
 * are thus made during registration, but the configuration is looked up only when the factory
 * runs.
 */
#include "board-views/BoardViewInstaller.h"

#include "board-views/pieces/PieceTemplate.h"
#include "board-views/themes/BallTemplates.h"
#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/DispenserTemplates.h"
#include "board-views/themes/GroundTemplates.h"
#include "engine/container/Container.h"
#include "liveops/config/LiveOpsConfigProvider.h"

namespace {

// Each part has a bit of its own, so one int can hold several: Balls | Obstacle is 5, and 5 &
// Background is 0. A new part needs the next power of two.
enum Part { Balls = 1, Background = 2, Obstacle = 4, Dispenser = 8, Piece = 16, Tile = 32, Home = 64 };

struct Theme {
    std::string_view id;
    int parts;  // the parts for which it is available
    // What a theme doesn't name keeps the default of BoardSkin; "asian_white", for example, sets
    // only the art and the floor.
    BoardSkin skin = {};
};

// Places for the marks of a ball that leave an animal's eyes visible.
constexpr BoardSkin::Mark AboveEyes{{0, 0.165f}, 0.35f};
constexpr BoardSkin::Mark RightPaw{{0.24f, -0.25f}, 0.46f}, LeftPaw{{-0.28f, -0.28f}, 0.46f};

// A theme enters the library of a part only if it has that part's bit. "asian_wood" lacks Piece,
// for example, so the piece library holds just the default theme and "ai_animals".
constexpr Theme Themes[] = {
    {.id = DefaultTheme, .parts = Balls | Background | Obstacle | Dispenser | Piece | Tile | Home},
    {.id = "vector_crystal_home", .parts = Background | Home, .skin{.background = "home/background"}},
    {.id = "asian_wood",
     .parts = Balls | Background | Obstacle | Dispenser | Tile | Home,
     .skin{.art = "themes/asian_wood",
           .wall = Rgb(0xF1D5A8),
           .wallSide = Rgb(0xB07E4C),
           .floor = Rgb(0xF4EAD9),
           .floorGap = Rgb(0xDAC6A8),
           .shadow = Rgb(0x7A5230)}},
    {.id = "asian_green",
     .parts = Balls | Background | Obstacle | Dispenser | Home,
     .skin{.art = "themes/asian_green",
           .wall = Rgb(0xC0D7CB),
           .wallSide = Rgb(0x74A58F),
           .floorGap = Rgb(0xD2DACE),
           .shadow = Rgb(0x3F6E5C)}},
    {.id = "asian_warm",
     .parts = Obstacle | Dispenser | Tile,
     .skin{.art = "themes/asian_warm",
           .wall = Rgb(0x8A4B40),
           .wallSide = Rgb(0x56302C),
           .floor = Rgb(0xF3E6D0),
           .floorGap = Rgb(0xCFB08E),
           .shadow = Rgb(0x5A3226)}},
    {.id = "asian_white", .parts = Tile, .skin{.art = "themes/asian_white", .floor = White}},
    {.id = "ai_animals",
     .parts = Balls | Background | Obstacle | Dispenser | Piece | Tile,
     .skin{.art = "themes/ai_animals",
           .wall = Rgb(0xC3DAAD),
           .wallSide = Rgb(0x86B072),
           .floor = Rgb(0xEDF3DC),
           .floorGap = Rgb(0xD6E4BE),
           .star = AboveEyes,
           .key = RightPaw,
           .hand = LeftPaw}},
};

// Theme is the template's parameter here and hides the struct of the same name. The lambda keeps
// the library as its own, and hands it on as const, so a provider can't empty it. Without a config
// factory the provider gets a null config and has to cope with that.
template <class Provider, class Theme>
void Add(ContainerBuilder& builder, ThemeLibrary<Theme> library) {
    builder.AddMade([library = std::move(library)](Resolver& from) {
        auto* configs = from.Find<LiveOpsConfigProviderFactory>();
        return std::make_unique<Provider>(
            library,
            configs ? configs->Create(std::string(Provider::ConfigKey), std::string(DefaultTheme)) : nullptr);
    });
}

// Adds the provider of one part of the board. The library's name only appears in logs.
template <class Provider>
void Add(ContainerBuilder& builder, const char* libraryName, Part part,
         BoardViewTheme (*viewsIn)(const BoardSkin&)) {
    // The items keep the order of the table. Skins are only read during this loop, through
    // viewsIn, so the finished library holds templates and no skins.
    BoardViewLibrary library{libraryName, {}};
    for (const Theme& theme : Themes)
        if (theme.parts & part) library.items.push_back({std::string(theme.id), viewsIn(theme.skin)});
    Add<Provider>(builder, std::move(library));
}

// Makes one template for each colour listed in EnumNames, under the colour's name, so a colour
// added there needs no change here.
BoardViewTheme BallsIn(const BoardSkin& skin) {
    BoardViewTheme theme;
    for (const auto& [color, name] : EnumNames<ElementColor>)
        theme.push_back({std::string(name), BallTemplate(color, skin)});
    return theme;
}

}  // namespace

void RegisterBoardView(ContainerBuilder& builder) {
    using Skin = const BoardSkin&;
    Add<BoardViewBallsProvider>(builder, "BallViewLibrary", Balls, BallsIn);
    // Add takes a plain function pointer, to which a lambda converts only if it captures nothing.
    // Whatever a template needs must therefore come from the skin.
    Add<BoardViewBackgroundProvider>(builder, "BackgroundViewLibrary", Background, [](Skin skin) {
        return BoardViewTheme{{"background", BackgroundTemplate(skin)}};
    });
    Add<BoardViewObstacleProvider>(builder, "ObstacleViewLibrary", Obstacle, [](Skin skin) {
        return BoardViewTheme{{"obstacle", ObstacleTemplate(skin)}};
    });
    Add<BoardViewDispenserProvider>(builder, "DispenserViewLibrary", Dispenser, [](Skin skin) {
        return BoardViewTheme{{"tower_dispenser", TowerTemplate(skin)},
                              {"cardbox_dispenser", CardBoxTemplate(skin)}};
    });
    Add<BoardViewPieceProvider>(builder, "PieceViewLibrary", Piece, [](Skin skin) {
        return BoardViewTheme{{"piece", PieceTemplate(skin)}};
    });
    Add<BoardViewTileProvider>(builder, "TileViewLibrary", Tile, [](Skin skin) {
        return BoardViewTheme{{"tile", TileTemplate(skin)}};
    });
    Add<HomeScreenBackgroundProvider>(builder, "HomeScreenBackgroundViewLibrary", Home, [](Skin skin) {
        return BoardViewTheme{{"background", HomeBackgroundTemplate(skin)}, {"map", MapTemplate(skin)}};
    });
    // The palettes don't come from the table of themes but have ids of their own: "asian" stands
    // for no row there. A new theme gets no palette by being added to the table; it needs an entry
    // here.
    Add<PiecesPaletteProvider>(builder, ThemeLibrary<std::shared_ptr<const PiecesPalette>>{
                                            "PiecesPaletteLibrary",
                                            {{std::string(DefaultTheme), VectorCrystalPalette()},
                                             {"asian", AsianPalette()},
                                             {"ai_animals", VectorCrystalPalette()}}});
}
