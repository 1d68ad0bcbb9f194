/*
 * Turns one 64-bit state into random integers, fractions and weighted picks. Every draw advances
 * that state through Next, so results repeat only when the same seed is followed by the same calls
 * in the same order. Below may use up several draws for one result.
 */
#include "engine/core/Random.h"

#include "engine/core/ProcessWide.h"

#include <algorithm>
#include <bit>
#include <random>
#include <stdexcept>

Random& Random::Get() {
    static ProcessWide<Random> random;
    return *random;
}

Random::Random() {
    std::random_device device;
    Seed((std::uint64_t(device()) << 32) | device());
}

void Random::Seed(std::uint64_t seed) {
    _state = seed;
    Next();  // otherwise neighbouring seeds would begin alike
}

// PCG-XSH-RR with 32 bits of output.
std::uint32_t Random::Next() {
    const std::uint64_t old = _state;
    _state = old * 6364136223846793005u + 1442695040888963407u;
    return std::rotr(std::uint32_t(((old >> 18) ^ old) >> 27), int(old >> 59));
}

std::uint32_t Random::Below(std::size_t count) {
    if (count == 0 || count > UINT32_MAX) throw std::logic_error("There is nothing to draw from");
    // Rejects draws below the surplus, which would favour small numbers.
    const auto bound = std::uint32_t(count);
    // Equals 2^32 modulo bound. For a bound of 10 it is 6, so draws 0 to 5 are rejected and the
    // other 4294967290 split evenly.
    const std::uint32_t surplus = -bound % bound;
    for (;;)
        if (const std::uint32_t draw = Next(); draw >= surplus) return draw % bound;
}

int Random::Int(int first, int last) {
    if (last < first) throw std::logic_error("The random range ends before it begins");
    const auto count = std::uint64_t(std::int64_t(last) - first) + 1;
    // The full int range has 2^32 values, one more than Below accepts, and there a raw draw
    // already fits.
    const std::uint32_t draw = count > UINT32_MAX ? Next() : Below(count);
    return int(first + std::int64_t(draw));
}

float Random::Float() {
    // Keeps 24 bits, which a float holds exactly; rounding all 32 could yield 1.
    return float(Next() >> 8) * 0x1p-24f;
}

std::optional<std::size_t> Random::PickByWeight(std::span<const float> weights) {
    float sum = 0;
    for (const float weight : weights) sum += std::max(weight, 0.0f);
    if (sum <= 0) return std::nullopt;
    float left = Float(0, sum);
    std::size_t picked = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        if (weights[i] <= 0) continue;
        // Rounding can leave a rest after the last weight; the last positive one is then the
        // result.
        picked = i;
        if (left < weights[i]) break;
        left -= weights[i];
    }
    return picked;
}
