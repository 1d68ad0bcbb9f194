#include "board-views/BoardViewInstaller.h"

#include "board-views/pieces/PieceTemplate.h"
#include "board-views/themes/BallTemplates.h"
#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/DispenserTemplates.h"
#include "board-views/themes/GroundTemplates.h"
#include "engine/container/Container.h"
#include "liveops/config/LiveOpsConfigProvider.h"

// Adds the provider of one part of the board. The name of its library is for the log.
template <class Provider, class Theme>
static void Add(ContainerBuilder& builder, const char* libraryName, Theme vectorCrystal) {
    const ThemeLibrary<Theme> library{libraryName, {{std::string(DefaultTheme), std::move(vectorCrystal)}}};
    builder.AddMade([library](Resolver& from) {
        auto* configs = from.Find<LiveOpsConfigProviderFactory>();
        return std::make_unique<Provider>(
            library,
            configs ? configs->Create(std::string(Provider::ConfigKey), std::string(DefaultTheme)) : nullptr);
    });
}

static BoardViewTheme Balls() {
    BoardViewTheme theme;
    for (const auto& [color, name] : EnumNames<ElementColor>)
        theme.push_back({std::string(name), BallTemplate(color)});
    return theme;
}

void InstallBoardViews(ContainerBuilder& builder) {
    Add<BoardViewBallsProvider>(builder, "BallViewLibrary", Balls());
    Add<BoardViewBackgroundProvider>(builder, "BackgroundViewLibrary",
                                     BoardViewTheme{{"background", BackgroundTemplate()}});
    Add<BoardViewObstacleProvider>(builder, "ObstacleViewLibrary",
                                   BoardViewTheme{{"obstacle", ObstacleTemplate()}});
    Add<BoardViewDispenserProvider>(
        builder, "DispenserViewLibrary",
        BoardViewTheme{{"tower_dispenser", TowerTemplate()}, {"cardbox_dispenser", CardBoxTemplate()}});
    Add<BoardViewPieceProvider>(builder, "PieceViewLibrary", BoardViewTheme{{"piece", PieceTemplate()}});
    Add<BoardViewTileProvider>(builder, "TileViewLibrary", BoardViewTheme{{"tile", TileTemplate()}});
    Add<HomeScreenBackgroundProvider>(builder, "HomeScreenBackgroundViewLibrary",
                                      BoardViewTheme{{"background", BackgroundTemplate()}});
    Add<PiecesPaletteProvider>(builder, "PiecesPaletteLibrary", VectorCrystalPalette());
}
