#pragma once

#include "tools/sound-maker/Filter.h"

#include <array>
#include <cstddef>
#include <vector>

struct Sound;

// A reverb in which high frequencies decay first.
class Room {
public:
    struct Ears {
        double left, right;
    };
    explicit Room(double reverbSeconds, double size = 1);

    Ears Next(double input);

private:
    static constexpr std::size_t WallCount = 8;

    // A delay line. Exchange() returns the input of `air.size()` samples ago.
    struct Path {
        std::vector<double> air;
        std::size_t place = 0;

        double Exchange(double input);
    };

    std::array<Path, 4> _diffusers;
    std::array<Path, WallCount> _walls;
    std::array<double, WallCount> _reflection, _absorbed{};
    Filter _curtain;
};

// Adds reverb, which makes the sound longer.
Sound InRoom(const Sound& dry, double reverbSeconds, double reverbLevel);
