#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

// The layer of a scene object says whom its colliders stop and which questions find them.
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

inline constexpr std::array<std::string_view, 9> LayerNames = {
    "Default", "Piece_00", "Piece_01", "Piece_02", "PieceObstacle", "Cat_00", "Cat_01", "Cat_02", "Obstacle",
};

constexpr std::string_view LayerName(Layer layer) {
    return LayerNames[std::size_t(layer)];
}

constexpr std::optional<Layer> LayerNamed(std::string_view name) {
    for (std::size_t i = 0; i < LayerNames.size(); ++i)
        if (LayerNames[i] == name) return Layer(i);
    return std::nullopt;
}

// Several layers at once.
class LayerMask {
public:
    constexpr LayerMask() = default;
    constexpr LayerMask(Layer layer) : _bits(std::uint16_t(1u << unsigned(layer))) {}

    static constexpr LayerMask All() { return ~LayerMask(); }

    constexpr bool Has(Layer layer) const { return _bits & LayerMask(layer)._bits; }
    constexpr bool IsEmpty() const { return _bits == 0; }

    friend constexpr LayerMask operator|(LayerMask a, LayerMask b) { return FromBits(a._bits | b._bits); }
    friend constexpr LayerMask operator&(LayerMask a, LayerMask b) { return FromBits(a._bits & b._bits); }
    constexpr LayerMask operator~() const { return FromBits(~_bits & ((1u << LayerNames.size()) - 1)); }
    constexpr LayerMask& operator|=(LayerMask other) { return *this = *this | other; }
    constexpr bool operator==(const LayerMask&) const = default;

private:
    static constexpr LayerMask FromBits(unsigned bits) {
        LayerMask mask;
        mask._bits = std::uint16_t(bits);
        return mask;
    }

    std::uint16_t _bits = 0;
};
constexpr LayerMask operator|(Layer a, Layer b) {
    return LayerMask(a) | LayerMask(b);
}
