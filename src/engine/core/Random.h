#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <utility>

// The game's only source of randomness, so that a seeded test is deterministic on every machine.
class Random {
public:
    static Random& Get();

    Random();  // seeded by the device
    explicit Random(std::uint64_t seed) { Seed(seed); }
    void Seed(std::uint64_t seed);

    // Both bounds are included.
    int Int(int first, int last);
    // In the range [0, 1), or between two numbers.
    float Float();
    float Float(float from, float to) { return from + (to - from) * Float(); }
    bool Chance(float probability) { return Float() < probability; }

    // The list must not be empty.
    template <class List>
    auto& Pick(List& list) {
        return list[Below(std::size(list))];
    }
    // The index of a random weight, with a probability proportional to it. Empty if no weight is above 0.
    std::optional<std::size_t> PickByWeight(std::span<const float> weights);
    template <class List>
    void Shuffle(List& list) {
        for (std::size_t i = std::size(list); i > 1; --i) std::swap(list[i - 1], list[Below(i)]);
    }

private:
    std::uint32_t Next();
    std::uint32_t Below(std::size_t count);

    std::uint64_t _state = 0;
};
