#pragma once

#include "tools/sound-maker/Scale.h"
#include "tools/sound-maker/Sound.h"

#include <cstdint>
#include <vector>

// The material of a struck object: its partials, relative to the fundamental tone.
struct Material {
    struct Partial {
        double ratio, strength;
        double ring;  // decay time at middle C, in seconds
    };
    std::vector<Partial> partials;
    double touch;    // contact time of the mallet, in seconds; a longer one sounds softer
    double beating;  // in hertz, between the two slightly detuned halves of each partial
};

extern const Material Glass;      // clear: few partials, the lowest rings long
extern const Material Ice;        // many inharmonic partials that decay fast
extern const Material Wood;       // low, short, damped
extern const Material Metal;      // a small tongue of brass
extern const Material Porcelain;  // dense and dull, with a very short decay

// `freedom` below 1 shortens the decay, as if the object were held or damped.
Sound Strike(const Material& material, Tone tone, double freedom = 1);

// The rim of a glass, rubbed with a wet finger.
struct Rub {
    double swell = 0.4, hold = 0, fade = 0.8;  // seconds
};
Sound RubGlass(Tone tone, const Rub& rub);

// Air or grit: noise around a frequency that may slide.
struct Air {
    double from = 1000, to = 1000;  // hertz
    double swell = 0.002, fade = 0.1;
    double narrowness = 1;
    std::uint64_t grain = 1;  // random seed of the noise
};
Sound Blow(const Air& air);

// A drop: a soft tone that slides. It sounds like a pop when rising and like a gulp when falling.
struct Drop {
    double from = 400, to = 800;  // hertz
    double slide = 0.05;          // seconds until `to` is almost reached
    double swell = 0.004, fade = 0.12;
};
Sound Drip(const Drop& drop);
