/*
 * Computes the raw sounds from which the scores are mixed. Strike sums decaying partials of a
 * material, RubGlass sums steady sines, Blow filters random noise, and Drip bends a single tone.
 * Each sizes its Sound from the given times first and then fills in the samples. Randomness comes
 * only from the seed in Air, so equal arguments give equal sounds. Levels are not evened out
 * between instruments here.
 */
#include "tools/sound-maker/Instruments.h"

#include "engine/core/Random.h"
#include "tools/sound-maker/Filter.h"

#include <algorithm>
#include <complex>
#include <numbers>

// The partial at ratio 0.5 sounds an octave below the struck tone.
const Material Glass{
    .partials = {{0.5, 0.2, 0.12}, {1, 1, 1.7}, {2.32, 0.2, 0.25}, {4, 0.12, 0.5}, {6.63, 0.06, 0.1}},
    .touch = 0.0004,
    .beating = 0.9,
};
const Material Ice{
    .partials = {{1, 1, 0.8}, {1.48, 0.25, 0.2}, {2.09, 0.4, 0.22}, {2.77, 0.35, 0.16}, {3.61, 0.35, 0.12}},
    .touch = 0.00012,
    .beating = 3,
};
const Material Wood{
    .partials = {{1, 1, 0.4}, {2.61, 0.3, 0.15}, {3.93, 0.22, 0.1}, {6.9, 0.12, 0.04}},
    .touch = 0.0005,
    .beating = 0,
};
const Material Metal{
    .partials = {{1, 1, 0.9}, {2, 0.35, 0.6}, {3.01, 0.3, 0.45}, {5.42, 0.22, 0.25}, {8.2, 0.1, 0.12}},
    .touch = 0.0003,
    .beating = 2.5,
};
const Material Porcelain{
    .partials = {{1, 1, 0.25}, {1.59, 0.5, 0.17}, {2.43, 0.35, 0.1}, {3.74, 0.2, 0.06}},
    .touch = 0.0004,
    .beating = 0,
};

namespace {

constexpr double Turn = 2 * std::numbers::pi;
constexpr double AllButGone = 6.9;  // after this many time constants a thousandth is left

std::size_t SamplesIn(double seconds) {
    return std::size_t(seconds * SampleRate);
}

// A smooth step from 0 to 1.
double Ramp(double progress) {
    return progress >= 1 ? 1 : 0.5 - 0.5 * std::cos(std::numbers::pi * progress);
}

// The fade is down to a thousandth after `fade` seconds, so a sound of length `swell + fade` ends
// without a click. A swell of 0 is allowed, because the division is then never reached.
double SwellAndFade(double time, double swell, double fade) {
    return time < swell ? Ramp(time / swell) : std::exp(-AllButGone * (time - swell) / fade);
}

// Rotates a complex number by a fixed angle per sample while shrinking it; its imaginary part is
// the decaying sine. This needs one multiplication per sample instead of a sine and an
// exponential, and it starts at 0.
void AddRinging(Sound& sound, double hertz, double strength, double ring) {
    // A tone above half the sample rate would fold back as a false lower one.
    if (hertz > SampleRate / 2) return;
    const auto turn = std::polar(std::exp(-AllButGone / (ring * SampleRate)), Turn * hertz / SampleRate);
    std::complex<double> state = strength;
    const std::size_t count = std::min(sound.samples.size(), SamplesIn(ring * 1.5));
    for (std::size_t i = 0; i < count; ++i) {
        sound.samples[i] += state.imag();
        state *= turn;
    }
}

}  // namespace

Sound Strike(const Material& material, Tone tone, double freedom) {
    const double hertz = Frequency(tone);
    // Four times the frequency of middle C, two octaves up, halves the ring.
    const double lasting = freedom * std::sqrt(Frequency(Tone::C4) / hertz);  // high tones ring shorter
    double longest = 0;
    for (const auto& partial : material.partials) longest = std::max(longest, partial.ring);

    Sound sound(longest * lasting * 1.5);
    for (const auto& [ratio, strength, ring] : material.partials) {
        // A long contact swallows high partials. With a touch of 0.0004 seconds, a partial at 1250
        // hertz gives 1 here and keeps half its strength.
        const double touched = hertz * ratio * material.touch * 2;
        const double heard = strength / (1 + touched * touched);
        // One part dies away twice as fast as the other, so a loud start is followed by a quieter,
        // longer tail. While both last, the small difference in pitch makes them beat.
        AddRinging(sound, hertz * ratio, heard * 0.65, ring * lasting * 0.5);
        AddRinging(sound, hertz * ratio + material.beating, heard * 0.35, ring * lasting);
    }
    const std::size_t onset = SamplesIn(4 * material.touch);
    for (std::size_t i = 0; i < onset; ++i) sound.samples[i] *= Ramp(double(i) / double(onset));
    return sound;
}

Sound RubGlass(Tone tone, const Rub& rub) {
    const double hertz = Frequency(tone);
    Sound sound(rub.swell + rub.hold + rub.fade);
    for (std::size_t i = 0; i < sound.samples.size(); ++i) {
        const double time = double(i) / SampleRate;
        const double phase = Turn * hertz * time;
        // The level pulsates while the finger circles the rim.
        const double breath = 1 + 0.12 * std::sin(Turn * 0.8 * time + double(int(tone)));
        const double level = Ramp(time / rub.swell) * Ramp((sound.Seconds() - time) / rub.fade);
        // The second sine drifts against the first, so the body swings between full and 0.6
        // strength about every 1.8 seconds.
        const double body = 0.8 * std::sin(phase) + 0.2 * std::sin(phase + Turn * 0.55 * time);
        sound.samples[i] = level * breath * (body + 0.14 * std::sin(2 * phase) + 0.05 * std::sin(3 * phase));
    }
    return sound;
}

Sound Blow(const Air& air) {
    Sound sound(air.swell + air.fade);
    Random random(air.grain);
    Filter band, felt;
    for (std::size_t i = 0; i < sound.samples.size(); ++i) {
        const double time = double(i) / SampleRate;
        // Slides by equal ratios in equal times, as pitch is heard: from 500 to 2200 hertz, the
        // middle is near 1049. Both ends must be above zero.
        const double hertz = air.from * std::pow(air.to / air.from, time / sound.Seconds());
        const double evenly = std::sqrt(SampleRate / (4 * hertz));  // keeps the loudness constant
        const double noise = random.Float(-1, 1);
        // The power of the filtered noise grows in proportion to the narrowness, so dividing by
        // its root keeps the loudness the same.
        const double blown = band.Next(noise, hertz, air.narrowness).middle / std::sqrt(air.narrowness);
        const double soft = felt.Next(blown, 1.5 * hertz).low;
        sound.samples[i] = SwellAndFade(time, air.swell, air.fade) * evenly * soft;
    }
    return sound;
}

Sound Drip(const Drop& drop) {
    Sound sound(drop.swell + drop.fade);
    double phase = 0;
    for (std::size_t i = 0; i < sound.samples.size(); ++i) {
        const double time = double(i) / SampleRate;
        const double left = std::exp(-4 * time / drop.slide);
        // The phase is summed up step by step because the frequency changes; multiplying the
        // current frequency by the time would bend the pitch wrongly. After `slide` seconds about
        // 2 percent of the way is left.
        phase += Turn * (drop.to + (drop.from - drop.to) * left) / SampleRate;
        sound.samples[i] =
            SwellAndFade(time, drop.swell, drop.fade) * (std::sin(phase) + 0.1 * std::sin(2 * phase));
    }
    return sound;
}
