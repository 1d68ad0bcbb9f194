#pragma once

#include "tools/sound-maker/Scale.h"
#include "tools/sound-maker/Sound.h"

#include <span>
#include <string_view>

// Generates one sound, which is saved under this name.
struct Score {
    std::string_view name;
    Sound (*play)();
};

// A series of sounds that accompany progress, each a step higher than the one before.
struct Row {
    std::string_view name;
    Sound (*play)(Tone step);
};
constexpr Tone Steps[] = {Tone::F4, Tone::G4, Tone::A4, Tone::C5, Tone::D5, Tone::F5};

std::span<const Score> BoardScores();
std::span<const Row> BoardRows();
std::span<const Score> ScreenScores();
