/*
 * Checks which sprite variant each quarter of a wall shows, depending on the cells around it. Each
 * case builds a SuperCell whose tiles share the same rules and have three variants each, applies
 * the rules to one wall cell, and writes the result as a short string to compare.
 */
#include "shelf/graphics/AuthoredTile.h"

#include "engine/draw/SpriteRenderer.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

// A wall on a grid of three by three, each quarter of which shows its variant's number, or "-".
TEST(AuthoredTile, WallsShowTheQuartersThatFaceTheFloor) {
    using enum GridNeighborState;
    // The number before each list is the variant to show. 9 lies beyond the three variants, and
    // the first case expects the last of them, 2, in its place.
    const std::vector<TilingRule> rules{
        {1, {DontCare, Occupied}}, {9, {DontCare, DontCare, NotOccupied, Occupied}}, {-1, {Dispenser}}};
    struct Case {
        const char* what;
        Cell wall;
        CellSet obstacles, dispensers, playable;
        std::string shown;
    };
    const Case cases[] = {
        {"floor only at the upper right: the last variant", {1, 1}, {{0, 1}}, {}, {{2, 2}}, "-2--"},
        {"wall above", {1, 1}, {{1, 2}}, {}, {{2, 1}}, "-11-"},
        {"a dispenser is open, but occupied", {1, 1}, {}, {{1, 2}}, {}, "11--"},
        {"at the left edge; no rule matches, so the first one counts", {0, 1}, {}, {}, {{1, 1}}, "-11-"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Stage stage;
        SceneObject& root = stage.PlayEmpty();
        SuperCell::Settings settings;
        for (auto& tile : settings.tiles) {
            SceneObject& part = root.AddChild("Tile");
            std::vector<Ref<SpriteRenderer>> variants;
            for (int i = 0; i < 3; ++i) variants.emplace_back(part.AddChild("Variant").Add<SpriteRenderer>());
            tile = part.Add<RuleTileEnforcer>({.rules = rules, .variants = std::move(variants)});
        }
        // A copy of the references, since settings is moved into the SuperCell next and the tiles
        // are still needed to read the result.
        const auto tiles = settings.tiles;
        root.Add<SuperCell>(std::move(settings))
            .EnforceRules({.width = 3,
                           .height = 3,
                           .obstacles = each.obstacles,
                           .dispensers = each.dispensers,
                           .playable = each.playable},
                          each.wall);
        std::string shown;
        for (const auto& tile : tiles) {
            const auto& variants = tile->GetSpriteRenderers();
            // The position of the first active variant becomes a digit, so the third gives '2'. A
            // quarter with no active variant gives '-'.
            const auto found = std::ranges::find_if(
                variants, [](const auto& variant) { return variant->Object().IsActive(); });
            shown += found == variants.end() ? '-' : char('0' + (found - variants.begin()));
        }
        EXPECT_EQ(shown, each.shown);
    }
}
