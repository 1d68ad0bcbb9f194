#pragma once

#include "tools/sound-maker/Sound.h"

#include <span>

double Level(double decibels);
// Both in decibels relative to full scale.
double Peak(std::span<const double> samples);
// The level of the loudest eighth of a second, as heard from a phone's loudspeaker.
double Loudness(std::span<const double> samples, double samplesPerSecond = SampleRate);

constexpr double HighestPeak = -3;
constexpr double EvenLoudness = -15.5;

// Gives all sounds the same loudness, limits their peaks and fades out their ends.
Sound Master(Sound sound);
