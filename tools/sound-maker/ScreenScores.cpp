// The sounds of screens, buttons and rewards: mostly porcelain and glass, with metal for rewards.
#include "tools/sound-maker/Instruments.h"
#include "tools/sound-maker/Scores.h"

#include <cmath>
#include <initializer_list>
#include <iterator>

namespace {

using enum Tone;

// Notes of one material, one after another.
Sound Run(const Material& material, std::initializer_list<Tone> tones, double pause, double freedom = 1) {
    Sound sound;
    double at = 0;
    for (const Tone tone : tones) {
        sound.Add(at, Strike(material, tone, freedom));
        at += pause;
    }
    return sound;
}

Sound Button() {
    Sound sound = Strike(Porcelain, C5);
    sound.Add(0, Strike(Glass, F5, 0.25), 0.5);
    return sound;
}

Sound PopupOpen() {
    Sound sound = Run(Glass, {C5, F5}, 0.07, 0.6);
    sound.Add(0, Blow({.from = 500, .to = 1500, .swell = 0.06, .fade = 0.14}), 0.15);
    return sound;
}

Sound PopupClose() {
    Sound sound = Run(Glass, {F5, C5}, 0.06, 0.6);
    sound.Add(0, Blow({.from = 1300, .to = 450, .swell = 0.03, .fade = 0.14}), 0.15);
    return sound;
}

// For parts of the win screen that pop up one after another. Their notes rise towards the play button.
Sound PopIn(const Material& material, Tone low, Tone high) {
    Sound sound = Drip({.from = Frequency(low) / 2, .to = Frequency(low), .fade = 0.1});
    sound.Add(0.04, Strike(material, low), 0.8);
    sound.Add(0.1, Strike(material, high), 0.7);
    return sound;
}

Sound WisdomAppear() {
    return PopIn(Glass, F4, C5);
}
Sound ChestBarAppear() {
    return PopIn(Wood, G4, D5).Add(0.1, Strike(Metal, D5), 0.3);
}
Sound WeeklyBarAppear() {
    return PopIn(Glass, A4, D5);
}
Sound ButtonAppear() {
    return PopIn(Glass, C5, F5).Add(0.1, Strike(Glass, A5), 0.5);
}

// Accompanies a number that counts up for half a second and slows down towards its end.
Sound WisdomGain() {
    constexpr Tone Climb[] = {C5, D5, F5, G5, A5, C6, D6, F6};
    constexpr double CountSeconds = 0.5;
    Sound sound;
    for (std::size_t i = 0; i < std::size(Climb); ++i) {
        const double counted = double(i) / double(std::size(Climb) - 1);
        sound.Add(CountSeconds * (1 - std::sqrt(1 - counted)), Strike(Glass, Climb[i]), 0.5 + 0.3 * counted);
    }
    return sound;
}

Sound Reward() {
    Sound sound = Run(Glass, {F5, A5, C6, F6}, 0.07);
    sound.Add(0, Strike(Glass, F4), 0.9);
    sound.Add(0.07, Strike(Metal, C5), 0.35);
    sound.Add(0.21, Strike(Metal, F5), 0.35);
    sound.Add(0, RubGlass(A4, {.swell = 0.25, .fade = 0.9}), 0.3);
    return sound;
}

Sound StarAppear() {
    Sound sound = Drip({.from = 300, .to = Frequency(C5), .fade = 0.1});
    sound.Add(0.02, Strike(Glass, C6), 0.9);
    sound.Add(0.02, Strike(Metal, C5), 0.5);
    sound.Add(0.09, Strike(Glass, F6), 0.5);
    return sound;
}

Sound LevelCompleteOpen() {
    Sound sound = Run(Glass, {F4, C5, F5, A5, C6}, 0.11);
    sound.Add(0.55, Strike(Glass, G5), 0.6);
    sound.Add(0.55, Strike(Glass, F6), 0.5);
    for (const Tone tone : {F4, A4, C5})
        sound.Add(0, RubGlass(tone, {.swell = 0.5, .hold = 0.3, .fade = 1.4}), 0.35);
    return sound;
}

// The lucky wheel passes a peg, up to 14 times per second.
Sound WheelTick() {
    Sound sound = Strike(Wood, A4, 0.3);
    sound.Add(0, Strike(Porcelain, F5, 0.4), 0.4);
    return sound;
}

constexpr Score Scores[] = {
    {"wheel_tick", WheelTick},
    {"button", Button},
    {"popup_open", PopupOpen},
    {"popup_close", PopupClose},
    {"wisdom_appear", WisdomAppear},
    {"chest_bar_appear", ChestBarAppear},
    {"weekly_bar_appear", WeeklyBarAppear},
    {"button_appear", ButtonAppear},
    {"wisdom_gain", WisdomGain},
    {"reward", Reward},
    {"star_appear", StarAppear},
    {"level_complete_open", LevelCompleteOpen},
};

}  // namespace

std::span<const Score> ScreenScores() {
    return Scores;
}
