// The sounds of the board: glass, ice, wood and brass on porcelain.
#include "engine/core/Random.h"
#include "tools/sound-maker/Instruments.h"
#include "tools/sound-maker/Scores.h"

#include <cstdint>

namespace {

using enum Tone;

// A piece is lifted off the board.
Sound BallDrag() {
    Sound sound = Strike(Porcelain, F4);
    // A freedom of 0.2 cuts the glass to a fifth of its usual ring, 0.34 instead of 1.7 seconds at
    // middle C, so it colours the porcelain without ringing on long after it.
    sound.Add(0, Strike(Glass, C5, 0.2), 0.5);
    sound.Add(0, Blow({.from = 700, .to = 1500, .swell = 0.02, .fade = 0.09}), 0.12);
    return sound;
}

// A ball hops and is swallowed. Played at any pitch, so it slides instead of having a fixed tone.
Sound Absorb() {
    Sound sound = Drip({.from = 520, .to = 330, .slide = 0.07, .swell = 0.008, .fade = 0.11});
    // The second drop enters while the first still fades, and almost at its pitch: after 0.075
    // seconds the first has slid to about 333 hertz and this one sets out from 340. Changing one
    // start or pitch alone would open a gap in the slide.
    sound.Add(0.075, Drip({.from = 340, .to = 860, .slide = 0.11, .fade = 0.16}), 0.9);
    sound.Add(0.075, Blow({.from = 900, .to = 1800, .fade = 0.03}), 0.08);
    return sound;
}

Sound PieceClose() {
    Sound sound = Strike(Glass, F4);
    sound.Add(0.03, Strike(Glass, C5), 0.8);
    sound.Add(0.06, Strike(Glass, F5), 0.7);
    sound.Add(0.09, Strike(Glass, A5), 0.55);
    sound.Add(0, RubGlass(F4, {.swell = 0.12, .fade = 0.6}), 0.3);
    return sound;
}

Sound MysteryReveal() {
    Sound sound = Blow({.from = 500, .to = 2200, .swell = 0.2, .fade = 0.3, .narrowness = 2});
    sound.Add(0, RubGlass(D4, {.swell = 0.2, .fade = 0.7}), 1.5);
    double at = 0;
    // The strikes fall at 0, 0.055, 0.11, 0.165 and 0.22 seconds, so the last one lands just after
    // the air and the rubbed glass peak at 0.2. Their level of 1.4 only sets the balance within
    // the sound, since Master evens out the loudness of the whole.
    for (const Tone tone : {D5, G5, A5, C6, D6}) {
        sound.Add(at, Strike(Glass, tone), 1.4);
        at += 0.055;
    }
    return sound;
}

// Threads snap faster and faster, until the pieces come apart.
Sound StitchTear() {
    Sound sound;
    double at = 0, pause = 0.055;
    // Each pause is four fifths of the one before: the threads snap at 0, 0.055, 0.099, 0.134 and
    // 0.162 seconds, and `at` ends near 0.185, where the pieces come apart.
    for (std::uint64_t thread = 1; thread <= 5; ++thread) {
        const double tension = 800 + 180 * double(thread);
        // The thread number doubles as the seed, so that the snaps don't repeat one and the same
        // noise.
        sound.Add(at, Blow({.from = tension * 1.5, .to = tension, .fade = 0.035, .grain = thread}), 0.7);
        at += pause;
        pause *= 0.8;
    }
    sound.Add(at, Strike(Porcelain, C5), 0.8);
    sound.Add(at, Strike(Glass, F5, 0.5), 0.4);
    return sound;
}

// Two short bursts of noise make one crack. The second starts after 0.017 seconds, before the
// first has faded, and is lower and half as loud. Both seeds are fixed, so the crack differs
// between its callers only in level.
Sound IceCrack(double level) {
    Sound sound;
    sound.Add(0, Blow({.from = 3200, .to = 1600, .swell = 0.001, .fade = 0.03, .grain = 3}), level);
    sound.Add(0.017, Blow({.from = 2400, .to = 1300, .swell = 0.001, .fade = 0.05, .grain = 4}), level / 2);
    return sound;
}

Sound IceLayerHit(Tone step) {
    Sound sound = Strike(Ice, OctaveAbove(step));
    sound.Add(0, IceCrack(0.3));
    return sound;
}

// The ice breaks into facets that ring at growing intervals.
Sound IceShatter() {
    Sound sound = Strike(Ice, F5);
    sound.Add(0, Strike(Glass, C4), 0.6);
    sound.Add(0, IceCrack(0.6));
    constexpr Tone Facets[] = {F5, G5, A5, C6, D6};
    // The fixed seed gives the same shatter on each run. Each facet draws a tone and then a pause,
    // so one more or one fewer draw changes all that follows.
    Random random(7);
    double at = 0.03;
    for (int facet = 0; facet < 12; ++facet) {
        // The level falls from 0.4 to 0.125 at the twelfth facet. With more than 16 facets it
        // would pass zero and turn negative.
        sound.Add(at, Strike(Ice, random.Pick(Facets)), 0.4 - 0.025 * facet);
        // The random pause is stretched by a fifth of its length per facet: 0.015 to 0.035 seconds
        // after the first, three times that after the eleventh.
        at += random.Float(0.015f, 0.035f) * float(1 + 0.2 * facet);
    }
    return sound;
}

Sound CrateHit(Tone step) {
    Sound sound = Strike(Wood, step);
    sound.Add(0, Strike(Wood, F3), 0.5);  // the hollow body of the crate
    sound.Add(0, Blow({.from = 1100, .to = 600, .swell = 0.001, .fade = 0.025}), 0.15);
    return sound;
}

Sound CrateBreak() {
    Sound sound = Strike(Wood, F3);
    sound.Add(0, Blow({.from = 1500, .to = 500, .fade = 0.16}), 0.35);
    // The boards fall at uneven times and grow quieter, so that they sound like separate pieces
    // and not like a rhythm.
    const struct {
        double at, level;
        Tone tone;
    } boards[] = {{0, 0.9, C4},      {0.045, 0.8, A4},  {0.1, 0.75, F4},
                  {0.175, 0.55, C5}, {0.235, 0.45, G4}, {0.33, 0.3, D4}};
    for (const auto& board : boards) sound.Add(board.at, Strike(Wood, board.tone), board.level);
    return sound;
}

// A key clicks in its lock.
Sound Click(double hertz) {
    return Blow({.from = hertz, .to = hertz * 0.7, .swell = 0.001, .fade = 0.02});
}

Sound LockKey(Tone step) {
    Sound sound;
    // The first click has no tone. The brass sounds with the second one, so the step's tone is
    // heard 0.05 seconds after the start.
    sound.Add(0, Click(1500), 0.3);
    sound.Add(0.05, Click(2000), 0.4);
    sound.Add(0.05, Strike(Metal, step), 0.8);
    return sound;
}

Sound LockUnlock() {
    Sound sound;
    sound.Add(0, Click(1500), 0.4);
    sound.Add(0, Strike(Wood, F4), 0.5);
    sound.Add(0.07, Click(2200), 0.5);
    sound.Add(0.07, Strike(Metal, F5), 0.8);
    sound.Add(0.14, Strike(Metal, C6), 0.6);
    sound.Add(0.14, Strike(Glass, F5), 0.4);
    return sound;
}

// Played at a rising pitch when several balls are swallowed in a row.
Sound Combo() {
    Sound sound = Strike(Glass, F5);
    sound.Add(0.06, Strike(Glass, C6), 0.9);
    // The drop slides up to the very tone of the first strike, so the two blend at any playback
    // pitch.
    sound.Add(0, Drip({.from = 350, .to = Frequency(F5)}), 0.4);
    return sound;
}

// Swells until the shot, which follows after 1.2 seconds.
Sound BlasterCharge() {
    // The slide of 3 seconds is longer than the sound, which lasts 1.35, so the tone is still
    // climbing when it ends. All three layers peak at 1.1 seconds, the glass because it starts at
    // 0.2 and swells for 0.9, and their fades run on into the shot.
    Sound sound = Drip({.from = 160, .to = Frequency(F4), .slide = 3, .swell = 1.1, .fade = 0.25});
    sound.Add(0, Blow({.from = 300, .to = 1500, .swell = 1.1, .fade = 0.2, .narrowness = 4}), 0.2);
    sound.Add(0.2, RubGlass(C5, {.swell = 0.9, .fade = 0.25}), 0.4);
    return sound;
}

Sound BlasterFire() {
    Sound sound = Drip({.from = 1500, .to = 220, .slide = 0.2, .swell = 0.002, .fade = 0.35});
    sound.Add(0, Blow({.from = 2000, .to = 500, .fade = 0.2}), 0.4);
    sound.Add(0.03, Strike(Glass, F5), 0.5);
    return sound;
}

// The names become the names of the recordings, and the order here is the order in which RecordAll
// plays them.
constexpr Score Scores[] = {
    {"combo", Combo},
    {"blaster_charge", BlasterCharge},
    {"blaster_fire", BlasterFire},
    {"ball_drag", BallDrag},
    {"absorb", Absorb},
    {"piece_close", PieceClose},
    {"mystery_reveal", MysteryReveal},
    {"stitch_tear", StitchTear},
    {"ice_shatter", IceShatter},
    {"crate_break", CrateBreak},
    {"lock_unlock", LockUnlock},
};
// A row is played once for each step of the scale, and each recording gets the step's number added
// to its name.
constexpr Row Rows[] = {{"ice_layer_hit", IceLayerHit}, {"crate_hit", CrateHit}, {"lock_key", LockKey}};

}  // namespace

std::span<const Score> BoardScores() {
    return Scores;
}
std::span<const Row> BoardRows() {
    return Rows;
}
