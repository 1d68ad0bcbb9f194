/*
 * Measures how alike two levels look, without regard to colours. Each level is drawn as layers of
 * bits, one layer for each kind of part, in four mirrored forms. LikenessTo compares the plain
 * form of one level with all forms of the other, shifted by up to a cell, and keeps the best
 * score.
 */
#include "tools/level-check/LevelPicture.h"

#include <algorithm>

LevelPicture::LevelPicture(const LevelData& level) {
    // Bit 0 swaps the sides and bit 1 turns top and bottom, so way 0 is the plain form.
    for (int way = 0; way < 4; ++way) _images[way] = Draw(level, way & 1, way & 2);
}

LevelPicture::Image LevelPicture::Draw(const LevelData& level, bool swapsSides, bool isUpsideDown) {
    Image image;
    const auto placeOf = [&](Cell cell) {
        return Cell(swapsSides ? level.width - 1 - cell.x : cell.x,
                    isUpsideDown ? level.height - 1 - cell.y : cell.y);
    };
    const auto put = [&](Cell place, int part) {
        // Clearing the other layers lets a later element replace an earlier one. The added 1
        // leaves a margin for shifts.
        for (int each = 0; each < PartCount; ++each)
            image[each].set((place.y + 1) * RowLength + place.x + 1, each == part);
    };
    for (const Cell cell : level.emptyCells) put(placeOf(cell), Floor);
    for (const BallConfig& ball : level.balls) put(placeOf(ball.position), Ball);
    for (const PieceConfig& piece : level.pieces) {
        CellSet body;
        for (const Cell local : piece.footprint) body.insert(placeOf(piece.position + local));
        // The part tells whether the piece goes on to the right and above, so shapes count: with
        // both neighbours it is Piece + 3.
        for (const Cell cell : body)
            put(cell, Piece + body.contains(cell + Cell(1, 0)) + 2 * body.contains(cell + Cell(0, 1)));
    }
    for (const CrateConfig& crate : level.crates)
        for (const Cell cell : crate.structure) put(placeOf(cell), Thing);
    for (const DispenserConfig& dispenser : level.dispensers) put(placeOf(dispenser.position), Thing);
    return image;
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
    for (int part = 0; part < PartCount; ++part) {
        same += (one[part] & other[part]).count();
        all |= one[part] | other[part];
    }
    // Equal cells as a share of those used in either: 20 of 25 give 0.8.
    return float(same) / float(all.count());
}

Resemblance FindMostSimilar(const LevelPicture& picture, std::span<const LevelPicture> others) {
    Resemblance most;
    // The address check skips the picture itself. On a tie the earlier one stays.
    for (std::size_t i = 0; i < others.size(); ++i)
        if (const float likeness = picture.LikenessTo(others[i]);
            likeness > most.likeness && &picture != &others[i])
            most = {i, likeness};
    return most;
}
