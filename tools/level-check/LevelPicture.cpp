#include "tools/level-check/LevelPicture.h"

#include <algorithm>

LevelPicture::LevelPicture(const LevelData& level) {
    const Cell last(level.width - 1, level.height - 1);
    const auto put = [&](Cell cell, Kind kind) {
        for (int mirrored = 0; mirrored < 4; ++mirrored) {
            const int x = mirrored & 1 ? last.x - cell.x : cell.x;
            const int y = mirrored & 2 ? last.y - cell.y : cell.y;
            for (int each = 0; each < KindCount; ++each)
                _images[mirrored][each].set((y + 1) * RowLength + x + 1, each == kind);
        }
    };
    for (const Cell cell : level.emptyCells) put(cell, Floor);
    for (const BallConfig& ball : level.balls) put(ball.position, Ball);
    for (const PieceConfig& piece : level.pieces)
        for (const Cell local : piece.footprint) put(piece.position + local, Piece);
    for (const CrateConfig& crate : level.crates)
        for (const Cell cell : crate.structure) put(cell, Thing);
    for (const DispenserConfig& dispenser : level.dispensers) put(dispenser.position, Thing);
}

float LevelPicture::LikenessTo(const LevelPicture& other) const {
    float best = 0;
    for (const Image& image : other._images)
        for (int up = -1; up <= 1; ++up)
            for (int right = -1; right <= 1; ++right) {
                const int way = up * RowLength + right;
                Image shifted = image;
                for (Cells& cells : shifted) cells = way < 0 ? cells >> -way : cells << way;
                best = std::max(best, Compare(_images.front(), shifted));
            }
    return best;
}

float LevelPicture::Compare(const Image& one, const Image& other) {
    std::size_t same = 0;
    Cells all;
    for (int kind = 0; kind < KindCount; ++kind) {
        same += (one[kind] & other[kind]).count();
        all |= one[kind] | other[kind];
    }
    return float(same) / float(all.count());
}

Resemblance FindMostSimilar(const LevelPicture& picture, std::span<const LevelPicture> others) {
    Resemblance most;
    for (std::size_t i = 0; i < others.size(); ++i)
        if (const float likeness = picture.LikenessTo(others[i]);
            likeness > most.likeness && &picture != &others[i])
            most = {i, likeness};
    return most;
}
