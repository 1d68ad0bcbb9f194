#pragma once

#include <cstdint>

// The physics layer of a scene object, which determines what its colliders stop (Physics::Stops) and which
// queries find them. The game defines its own layers, with numbers below 32; colliders on the default one
// neither stop others nor are stopped.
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
