#pragma once

#include "core-play/model/LevelData.h"

#include <array>
#include <bitset>
#include <span>

// What one sees of a board at a glance: where floor, balls, pieces and bigger things lie, without colours.
class LevelPicture {
public:
    explicit LevelPicture(const LevelData& level);

    // The part of their cells in which both show the same. They are laid over each other as they suit best,
    // mirrored if need be.
    float LikenessTo(const LevelPicture& other) const;

private:
    static constexpr int RowLength = 16;
    using Cells = std::bitset<RowLength * RowLength>;  // with a margin round the board
    enum Kind { Floor, Ball, Piece, Thing, KindCount };
    using Image = std::array<Cells, KindCount>;

    static float Compare(const Image& one, const Image& other);

    std::array<Image, 4> _images;  // as it is, and mirrored
};

struct Resemblance {
    std::size_t place = 0;  // of the other level
    float likeness = 0;
};

// To which of these a level comes closest. None resembles itself.
Resemblance FindMostSimilar(const LevelPicture& picture, std::span<const LevelPicture> others);
