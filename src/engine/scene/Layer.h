#pragma once

#include <cstdint>

// Which physics layer a scene object lies on: it says whom its colliders stop (Physics::Stops) and which
// questions find them. The game gives numbers below 32 their names; what is left on the default layer is in
// nobody's way.
enum class Layer : std::uint8_t { Default };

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
