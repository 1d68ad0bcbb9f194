/*
 * Brings finished sounds to a common level. Master removes the rumble, amplifies to an even
 * loudness, limits the peaks and trims the end, in that order, because each step relies on the
 * level left by the one before. Levels are compared in decibels and turned back into factors by
 * Level.
 */
#include "tools/sound-maker/Mastering.h"

#include "tools/sound-maker/Filter.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr double SmallLoudspeakerHertz = 400;  // a phone's loudspeaker is weak below this
constexpr double LowestHertz = 70;
constexpr double Inaudible = 0.0012;
constexpr double FadeOutSeconds = 0.02;
constexpr std::size_t LimiterReach = 110;  // samples before and after a peak in which the level is lowered

// The floor of 1e-9 makes silence -180 decibels instead of minus infinity.
double Decibels(double level) {
    return 20 * std::log10(std::max(level, 1e-9));
}

void Amplify(Sound& sound, double factor) {
    for (double& sample : sound.samples) sample *= factor;
}

// Lowers the level smoothly around each peak instead of clipping it.
void Limit(Sound& sound, double highest) {
    const std::vector<double>& samples = sound.samples;
    const std::size_t count = samples.size();
    // The window is cut off at both ends of the sound. Subtracting the smaller value keeps the
    // unsigned index from wrapping below zero.
    const auto around = [&](std::size_t i) {
        return std::pair{i - std::min(i, LimiterReach), std::min(count, i + LimiterReach + 1)};
    };
    std::vector<double> allowed(count, 1), lowest(count);
    for (std::size_t i = 0; i < count; ++i)
        allowed[i] = std::min(1.0, highest / std::max(std::abs(samples[i]), 1e-9));
    for (std::size_t i = 0; i < count; ++i) {
        const auto [first, last] = around(i);
        lowest[i] = *std::min_element(allowed.begin() + long(first), allowed.begin() + long(last));
    }
    // Averaging the minimums turns their steps into slopes. Each minimum in this window also
    // covers sample i, so the average never exceeds what i is allowed. That holds only while both
    // passes use the same reach.
    for (std::size_t i = 0; i < count; ++i) {
        const auto [first, last] = around(i);
        double sum = 0;
        for (std::size_t k = first; k < last; ++k) sum += lowest[k];
        sound.samples[i] *= sum / double(last - first);
    }
}

void EndInSilence(Sound& sound) {
    const auto audible = [](double sample) { return std::abs(sample) > Inaudible; };
    const auto last = std::find_if(sound.samples.rbegin(), sound.samples.rend(), audible);
    // The base of a reverse iterator points just behind the sample found. If nothing is audible,
    // the whole sound is erased and the fade below has nothing to do.
    sound.samples.erase(last.base(), sound.samples.end());
    const std::size_t fade = std::min(sound.samples.size(), std::size_t(FadeOutSeconds * SampleRate));
    for (std::size_t i = 0; i < fade; ++i)
        sound.samples[sound.samples.size() - 1 - i] *=
            0.5 - 0.5 * std::cos(std::numbers::pi * double(i) / double(fade));
}

}  // namespace

double Level(double decibels) {
    return std::pow(10, decibels / 20);
}

double Peak(std::span<const double> samples) {
    double peak = 0;
    for (const double sample : samples) peak = std::max(peak, std::abs(sample));
    return Decibels(peak);
}

double Loudness(std::span<const double> samples, double samplesPerSecond) {
    const auto window = std::size_t(samplesPerSecond / 8);
    // Filter assumes the full sample rate, so the corner is scaled for other rates: at half the
    // rate, 400 hertz is passed as 800.
    const double corner = SmallLoudspeakerHertz * SampleRate / samplesPerSecond;
    Filter loudspeaker;
    std::vector<double> power;
    double sum = 0, loudest = 0;
    for (const double sample : samples) {
        const double heard = loudspeaker.Next(sample, corner).high;
        power.push_back(heard * heard);
        sum += power.back();
        // Drops the value that has just left the window, so the sum needs no recounting. Sounds
        // shorter than the window are still divided by its full length and count as quieter.
        if (power.size() > window) sum -= power[power.size() - 1 - window];
        loudest = std::max(loudest, sum);
    }
    return Decibels(std::sqrt(loudest / double(window)));
}

Sound Master(Sound sound) {
    Filter rumble;
    for (double& sample : sound.samples) sample = rumble.Next(sample, LowestHertz).high;
    Amplify(sound, Level(EvenLoudness - Loudness(sound.samples)));
    Limit(sound, Level(HighestPeak));
    // Comes last, so that what counts as inaudible is judged at the final level.
    EndInSilence(sound);
    return sound;
}
