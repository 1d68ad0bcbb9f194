#pragma once

#include "core-play/model/LevelData.h"

#include <array>
#include <bitset>
#include <span>

// A level as seen at a glance: the floor, the balls and the outlines of the pieces, without colours.
class LevelPicture {
public:
    explicit LevelPicture(const LevelData& level);

    // The share of cells that look the same in both levels, for the best alignment, mirrored or not.
    float LikenessTo(const LevelPicture& other) const;

private:
    static constexpr int RowLength = 16;
    using Cells = std::bitset<RowLength * RowLength>;                // with a margin around the board
    enum Part { Floor, Ball, Thing, Piece, PartCount = Piece + 4 };  // pieces by where they continue
    using Image = std::array<Cells, PartCount>;

    static Image Draw(const LevelData& level, bool swapsSides, bool isUpsideDown);
    static float Compare(const Image& one, const Image& other);

    std::array<Image, 4> _images;  // the original and its mirror images
};

struct Resemblance {
    std::size_t place = 0;  // index of the other level
    float likeness = 0;
};

// Finds the level that looks most similar. `picture` itself doesn't count.
Resemblance FindMostSimilar(const LevelPicture& picture, std::span<const LevelPicture> others);
