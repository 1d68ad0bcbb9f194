#pragma once

#include <cmath>

// All tones of the game, as MIDI note numbers. They form an F major pentatonic scale, so that all effects
// harmonise with each other and with the music.
// clang-format off
enum class Tone {
    D2 = 38, F2 = 41, G2 = 43, A2 = 45,
    BFlat2 = 46,  // only for the bass of the music
    C3 = 48, D3 = 50, F3 = 53, G3 = 55, A3 = 57,
    C4 = 60, D4 = 62, F4 = 65, G4 = 67, A4 = 69,
    C5 = 72, D5 = 74, F5 = 77, G5 = 79, A5 = 81,
    C6 = 84, D6 = 86, F6 = 89, G6 = 91, A6 = 93,
};
// clang-format on

constexpr Tone OctaveAbove(Tone tone) {
    return Tone(int(tone) + 12);
}

inline double Frequency(Tone tone) {
    return 440 * std::exp2((int(tone) - int(Tone::A4)) / 12.0);
}
