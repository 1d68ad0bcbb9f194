#include "board-views/themes/PiecesPalette.h"

const Tones& PiecesPalette::GetTones(ElementColor color) const {
    static constexpr Tones AllWhite{White, White, White};
    const auto found = entries.find(color);
    return found == entries.end() ? AllWhite : found->second;
}
