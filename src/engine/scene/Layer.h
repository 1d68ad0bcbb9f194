#pragma once

#include <cstdint>

// The layer of a scene object says whom its colliders stop (Physics::Stops) and which questions find them.
// The segments of a piece in the hand lie on the Piece layers, the balls that each of them takes on the Cat
// layer of the same number.
enum class Layer : std::uint8_t {
    Default,
    Piece_00,
    Piece_01,
    Piece_02,
    PieceObstacle,
    Cat_00,
    Cat_01,
    Cat_02,
    Obstacle,
};

// Several layers at once.
class LayerMask {
public:
    constexpr LayerMask(Layer layer) : LayerMask(1u << unsigned(layer)) {}
    static constexpr LayerMask All() { return LayerMask(~0u); }

    constexpr bool Has(Layer layer) const { return _bits >> unsigned(layer) & 1; }
    friend constexpr LayerMask operator|(LayerMask a, LayerMask b) { return LayerMask(a._bits | b._bits); }

private:
    explicit constexpr LayerMask(unsigned bits) : _bits(bits) {}

    unsigned _bits;
};
constexpr LayerMask operator|(Layer a, Layer b) {
    return LayerMask(a) | LayerMask(b);
}
