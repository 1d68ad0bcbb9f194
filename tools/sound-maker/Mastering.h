#pragma once

#include "tools/sound-maker/Sound.h"

#include <span>

double Level(double decibels);
// Both in decibels below full scale.
double Peak(std::span<const double> samples);
// The loudest eighth of a second, as it comes out of a phone's small loudspeaker.
double Loudness(std::span<const double> samples, double samplesPerSecond = SampleRate);

constexpr double HighestPeak = -3;
constexpr double EvenLoudness = -15.5;

// Makes a sound as loud as all others, rounds off what would be too high, and lets it end in silence.
Sound Master(Sound sound);
