/*
 * Finds views and palettes in the selected theme, with an empty result where there is none.
 */
#include "board-views/themes/BoardViewProviders.h"

Template BoardViewProviderBase::TryGetViewPrefab(std::string_view viewId) {
    const BoardViewTheme* theme = TryGetTheme();
    if (!theme) return {};
    // Entries with an empty prefab are passed over like missing ones.
    const auto view = std::ranges::find_if(
        *theme, [&](const BoardViewPair& pair) { return pair.viewId == viewId && pair.prefab; });
    return view == theme->end() ? Template() : view->prefab;
}

std::shared_ptr<const PiecesPalette> PiecesPaletteProvider::TryGetPalette() {
    const auto* palette = TryGetTheme("palette");
    return palette ? *palette : nullptr;
}
