/*
 * Composes the background music as a loop of twelve bars, 43.2 seconds long. PlayMusic lets
 * PlayChord and PlayNotes write each bar into a circular stereo buffer, where late sounds run on
 * into the beginning. Only when all bars are in place does InHall add the reverb and thin out the
 * samples, and then both channels are scaled to the highest peak allowed.
 */
#include "engine/core/Random.h"
#include "tools/sound-maker/Filter.h"
#include "tools/sound-maker/Instruments.h"
#include "tools/sound-maker/Mastering.h"
#include "tools/sound-maker/Recording.h"
#include "tools/sound-maker/Room.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <vector>

namespace {

using enum Tone;

constexpr double BeatSeconds = 0.9;
constexpr double BarSeconds = 4 * BeatSeconds;
constexpr double HallSeconds = 2.6, HallSize = 2.3, HallLevel = 0.3;
// The filter at this corner must run before samples are dropped, since higher tones could fold
// back at the lower rate.
constexpr double HighestHertz = 7000;
constexpr std::size_t Thinning = 2;  // half the sample rate is enough for such low tones

// The longer contact makes it softer than Glass, and the partial below the fundamental is left
// out.
const Material GlassUnderFelt{
    .partials = {{1, 1, 3.5}, {2.32, 0.15, 0.4}, {4, 0.1, 0.9}},
    .touch = 0.0007,
    .beating = 0.6,
};

struct Note {
    // Counted from 0 at the start of the bar; 2.5 is 2.25 seconds into it.
    double beat;
    Tone tone;
};
struct Bar {
    Tone bass;
    std::array<Tone, 3> chord;
    std::vector<Note> melody;
};

// Three phrases of four bars: a question, its echo, and the resolution.
const std::vector<Bar> Bars{
    {F2, {A3, C4, G4}, {{1, C5}, {2.5, F5}, {3, G5}}},
    {D3, {A3, C4, F4}, {{0, A5}, {3, F5}}},
    {BFlat2, {A3, D4, F4}, {{1, D5}, {2, F5}}},
    {C3, {G3, D4, F4}, {{0, G5}}},

    {A2, {G3, C4, F4}, {{1, C5}, {2.5, F5}, {3, G5}}},
    {D3, {A3, C4, F4}, {{0, A5}, {2, C6}}},
    {G2, {A3, D4, F4}, {{0, A5}, {2, G5}, {3, F5}}},
    {C3, {G3, C4, D4}, {{0, G5}, {2.5, D5}}},

    {BFlat2, {A3, D4, F4}, {{1, F5}, {2.5, A5}}},
    {A2, {A3, C4, F4}, {{0, G5}, {1.5, F5}, {3, C5}}},
    {G2, {G3, D4, F4}, {{0, D5}, {2, F5}}},
    {C3, {G3, C4, F4}, {{0, G5}, {2, C5}}},
};

// Sounds that ring beyond the end wrap around to the beginning.
class Loop {
public:
    // The right side takes its size from the left one, so `_left` must stay declared first.
    explicit Loop(double seconds) : _left(std::size_t(seconds * SampleRate)), _right(_left.size()) {}

    // `side` is the stereo position, from 0 (left) to 1 (right).
    void Add(double atSeconds, const Sound& sound, double level, double side) {
        // In a loop of 43.2 seconds, a sound due at 44 starts at 0.8.
        std::size_t place = std::size_t(atSeconds * SampleRate) % _left.size();
        for (const double sample : sound.samples) {
            // The roots keep the total power the same at any position: in the middle, each side
            // gets about 0.71 of the level.
            _left[place] += level * std::sqrt(1 - side) * sample;
            _right[place] += level * std::sqrt(side) * sample;
            place = (place + 1) % _left.size();
        }
    }

    // Plays the loop twice and keeps the second pass, so that it begins with the reverb of its end.
    Recording InHall() const {
        Room hall(HallSeconds, HallSize);
        Filter left, right;
        Recording music{"music", {{}, {}}, int(SampleRate / Thinning)};
        for (const bool heard : {false, true})
            for (std::size_t i = 0; i < _left.size(); ++i) {
                const Room::Ears echo = hall.Next((_left[i] + _right[i]) / 2);
                const double atLeft = left.Next(_left[i] + HallLevel * echo.left, HighestHertz).low;
                const double atRight = right.Next(_right[i] + HallLevel * echo.right, HighestHertz).low;
                // The check stands after the hall and the filters because both carry state from
                // sample to sample. They must also hear the first pass and the samples that are
                // left out.
                if (!heard || i % Thinning != 0) continue;
                music.channels[0].push_back(atLeft);
                music.channels[1].push_back(atRight);
            }
        return music;
    }

private:
    std::vector<double> _left, _right;
};

// Each chord swells while the one before it fades.
void PlayChord(Loop& loop, const Bar& bar, double start) {
    // Swell and hold together fill exactly one bar, so the fade starts when the next chord does.
    // The chord lasts 6 seconds in all, and the last one fades over the first bar.
    const Rub slowly{.swell = 1.5, .hold = BarSeconds - 1.5, .fade = 2.4};
    loop.Add(start, RubGlass(bar.bass, slowly), 0.3, 0.5);
    double side = 0.25;
    for (const Tone tone : bar.chord) {
        loop.Add(start, RubGlass(tone, slowly), 0.22, side);
        side += 0.25;
    }
}

// Small random delays and changes of force make the notes sound played by hand.
void PlayNotes(Loop& loop, const Bar& bar, double start, bool isOdd, Random& hand) {
    const auto strike = [&](double beat, Tone tone, double level, double side) {
        // Delay and force are drawn in separate steps, which fixes their order. Drawn inside the
        // call below, the order would be up to the compiler.
        const double late = hand.Float(0, 0.02f), force = hand.Float(0.8f, 1);
        loop.Add(start + beat * BeatSeconds + late, Strike(GlassUnderFelt, tone), level * force, side);
    };
    for (const auto& [beat, tone] : bar.melody) strike(beat, tone, 1.5, 0.6);

    // Odd and even bars take turns with two rhythms, so the accompaniment doesn't repeat in each
    // bar.
    constexpr double Rocking[2][4] = {{0.5, 1.5, 2, 3.5}, {0.5, 1, 2.5, 3.5}};
    // Picks the chord tones up and back down: first, second, third, second.
    constexpr std::size_t Order[] = {0, 1, 2, 1};
    for (std::size_t i = 0; i < std::size(Order); ++i)
        strike(Rocking[isOdd][i], OctaveAbove(bar.chord[Order[i]]), 0.7, 0.35);
}

}  // namespace

Recording PlayMusic() {
    Loop loop(BarSeconds * double(Bars.size()));
    // One generator serves all bars, so each gets its own delays, while the fixed seed keeps the
    // music the same on each run.
    Random hand(5);
    for (std::size_t i = 0; i < Bars.size(); ++i) {
        PlayChord(loop, Bars[i], BarSeconds * double(i));
        PlayNotes(loop, Bars[i], BarSeconds * double(i), i % 2, hand);
    }
    Recording music = loop.InHall();
    // Both channels get the same factor, taken from the louder one, to keep the stereo balance.
    // Master would not do here: it trims and fades the end, and the loop would no longer join its
    // beginning.
    const double loudest = std::max(Peak(music.channels[0]), Peak(music.channels[1]));
    for (std::vector<double>& channel : music.channels)
        for (double& sample : channel) sample *= Level(HighestPeak - loudest);
    return music;
}
