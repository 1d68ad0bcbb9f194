#pragma once

#include "core-play/model/LevelData.h"

#include <array>
#include <bitset>
#include <span>

// What one sees of a board at a glance: the floor, where balls lie, and the outlines of pieces, without
// colours.
class LevelPicture {
public:
    explicit LevelPicture(const LevelData& level);

    // The part of their cells in which both show the same. They are laid over each other as they suit best,
    // mirrored if need be.
    float LikenessTo(const LevelPicture& other) const;

private:
    static constexpr int RowLength = 16;
    using Cells = std::bitset<RowLength * RowLength>;                // with a margin round the board
    enum Part { Floor, Ball, Thing, Piece, PartCount = Piece + 4 };  // pieces by where they go on
    using Image = std::array<Cells, PartCount>;

    static Image Draw(const LevelData& level, bool swapsSides, bool isUpsideDown);
    static float Compare(const Image& one, const Image& other);

    std::array<Image, 4> _images;  // as it is, and mirrored
};

struct Resemblance {
    std::size_t place = 0;  // of the other level
    float likeness = 0;
};

// To which of these a level comes closest. None resembles itself.
Resemblance FindMostSimilar(const LevelPicture& picture, std::span<const LevelPicture> others);
