#pragma once

#include <cstddef>
#include <vector>

constexpr double SampleRate = 44100;

// A mono sound. It grows when longer ones are mixed in.
struct Sound {
    Sound() = default;
    explicit Sound(double seconds) : samples(std::size_t(seconds * SampleRate)) {}

    double Seconds() const { return double(samples.size()) / SampleRate; }
    Sound& Add(double atSeconds, const Sound& other, double level = 1);

    std::vector<double> samples;
};
