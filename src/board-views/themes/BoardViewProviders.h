/*
 * Gives each part of the board a typed way to get its templates from the theme selected for it.
 * The small providers only translate a request into a view id; the shared base then has
 * ThemeProvider select the theme and searches its pairs for that id. The palette provider uses the
 * same selection, but its theme is a single shared palette instead of a list of views.
 */
#pragma once

#include "board-views/themes/PiecesPalette.h"
#include "board-views/themes/ThemeProvider.h"
#include "core-play/model/LevelData.h"
#include "engine/scene/Template.h"

// A view of a theme with its id.
struct BoardViewPair {
    // Must equal the id that a provider asks for, character by character, or the view isn't found.
    std::string viewId;
    Template prefab;
};
using BoardViewTheme = std::vector<BoardViewPair>;
using BoardViewLibrary = ThemeLibrary<BoardViewTheme>;

// Each part of the board has its own theme, so themes can be mixed. Templates that a theme lacks are empty.
class BoardViewProviderBase : public ThemeProvider<BoardViewTheme> {
public:
    using ThemeProvider::ThemeProvider;

    // The default theme stands in only when the selected theme is missing or has no views at all.
    // If a theme has views but not this one, the result is empty, so callers must check it. The
    // first call after a change of theme also raises ThemeResolved.
    Template TryGetViewPrefab(std::string_view viewId);
};

class BoardViewBallsProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "board_ball_view_theme";
    using BoardViewProviderBase::BoardViewProviderBase;

    // The ids of balls are the names of the colours' enum values, so renaming a value means
    // renaming the view in each theme.
    Template TryGetBallPrefab(ElementColor color) { return TryGetViewPrefab(EnumName(color)); }
};

class BoardViewBackgroundProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "background_view_theme";
    static constexpr std::string_view BackgroundViewId = "background";
    using BoardViewProviderBase::BoardViewProviderBase;

    // ThemeBackground calls this method by name on its provider, so the name must stay the same
    // here and in HomeScreenBackgroundProvider.
    Template TryGetBackgroundPrefab() { return TryGetViewPrefab(BackgroundViewId); }
};

class BoardViewObstacleProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "obstacle_view_theme";
    static constexpr std::string_view ObstacleViewId = "obstacle";
    using BoardViewProviderBase::BoardViewProviderBase;

    Template TryGetObstaclePrefab() { return TryGetViewPrefab(ObstacleViewId); }
};

class BoardViewDispenserProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "dispenser_view_theme";
    static constexpr std::string_view TowerViewId = "tower_dispenser";
    static constexpr std::string_view CardBoxViewId = "cardbox_dispenser";
    using BoardViewProviderBase::BoardViewProviderBase;

    Template TryGetDispenserPrefab(DispenserType type) {
        // Every type other than Tower gets the card box, including one that is added to the enum
        // later.
        return TryGetViewPrefab(type == DispenserType::Tower ? TowerViewId : CardBoxViewId);
    }
};

class BoardViewPieceProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "piece_view_theme";
    static constexpr std::string_view PieceViewId = "piece";
    using BoardViewProviderBase::BoardViewProviderBase;

    Template TryGetPiecePrefab() { return TryGetViewPrefab(PieceViewId); }
};

class BoardViewTileProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "tile_view_theme";
    static constexpr std::string_view TileViewId = "tile";
    using BoardViewProviderBase::BoardViewProviderBase;

    Template TryGetTilePrefab() { return TryGetViewPrefab(TileViewId); }
};

class HomeScreenBackgroundProvider final : public BoardViewProviderBase {
public:
    static constexpr std::string_view ConfigKey = "home_background_view_theme";
    // The id "background" is also used by BoardViewBackgroundProvider; they don't clash as long as
    // each provider is given its own library.
    static constexpr std::string_view BackgroundViewId = "background", MapViewId = "map";
    using BoardViewProviderBase::BoardViewProviderBase;

    Template TryGetBackgroundPrefab() { return TryGetViewPrefab(BackgroundViewId); }
    Template TryGetMapPrefab() { return TryGetViewPrefab(MapViewId); }  // behind the level map
};

// A theme here is a pointer, so an entry with a null palette counts as empty and the default theme
// is tried instead.
class PiecesPaletteProvider final : public ThemeProvider<std::shared_ptr<const PiecesPalette>> {
public:
    static constexpr std::string_view ConfigKey = "pieces_palette_theme";
    using ThemeProvider::ThemeProvider;

    // Null when there is none.
    std::shared_ptr<const PiecesPalette> TryGetPalette();
};
