/*
 * Mixes one sound into another by adding scaled samples from a start time, padding with silence
 * where needed.
 */
#include "tools/sound-maker/Sound.h"

#include <algorithm>

Sound& Sound::Add(double atSeconds, const Sound& other, double level) {
    const auto start = std::size_t(atSeconds * SampleRate);
    samples.resize(std::max(samples.size(), start + other.samples.size()));
    for (std::size_t i = 0; i < other.samples.size(); ++i) samples[start + i] += level * other.samples[i];
    return *this;
}
