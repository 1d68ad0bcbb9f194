#pragma once

#include "tools/sound-maker/Scale.h"
#include "tools/sound-maker/Sound.h"

#include <cstdint>
#include <vector>

// What a struck thing is made of: the ways in which it can ring, relative to its own tone.
struct Material {
    struct Partial {
        double ratio, strength;
        double ring;  // seconds at middle C until it has all but died away
    };
    std::vector<Partial> partials;
    double touch;    // seconds that the mallet stays on it: the longer, the rounder the sound
    double beating;  // hertz: nothing real is perfectly round, so each partial is two that drift apart
};

extern const Material Glass;      // clear: few partials, the lowest rings long
extern const Material Ice;        // many partials that are no chord and die fast
extern const Material Wood;       // low, short, damped
extern const Material Metal;      // a small tongue of brass
extern const Material Porcelain;  // dense and dull, gone at once

// A thing that is held in the hand or stands in the way rings only for a share of its time.
Sound Strike(const Material& material, Tone tone, double freedom = 1);

// The rim of a glass, rubbed by a wet finger: it swells, stays and fades.
struct Rub {
    double swell = 0.4, hold = 0, fade = 0.8;  // seconds
};
Sound RubGlass(Tone tone, const Rub& rub);

// Air or grit: noise around a frequency that may move.
struct Air {
    double from = 1000, to = 1000;  // hertz
    double swell = 0.002, fade = 0.1;
    double narrowness = 1;
    std::uint64_t grain = 1;  // another grain, another noise
};
Sound Blow(const Air& air);

// A drop: one round tone that slides. Rising it pops, falling it is swallowed.
struct Drop {
    double from = 400, to = 800;  // hertz
    double slide = 0.05;          // seconds until it has all but arrived
    double swell = 0.004, fade = 0.12;
};
Sound Drip(const Drop& drop);
