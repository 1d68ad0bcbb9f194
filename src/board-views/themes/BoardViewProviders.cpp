#include "board-views/themes/BoardViewProviders.h"

Template BoardViewProviderBase::TryGetViewTemplate(std::string_view viewId) {
    const BoardViewTheme* theme = TryGetTheme();
    if (!theme) return {};
    const auto found = std::ranges::find(*theme, viewId, &BoardViewPair::viewId);
    return found == theme->end() ? Template() : found->view;
}

std::shared_ptr<const PiecesPalette> PiecesPaletteProvider::TryGetPalette() {
    const auto* palette = TryGetTheme("palette");
    return palette ? *palette : nullptr;
}
