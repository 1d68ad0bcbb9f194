#pragma once

#include <string>
#include <vector>

// A finished sound, as its file holds it.
struct Recording {
    std::string name;
    std::vector<std::vector<double>> channels;  // one or two, of equal length
    int samplesPerSecond;

    std::string ToWav() const;
};

// The background music: it begins again where it ends, and nobody hears where that is.
Recording PlayMusic();

// Everything that the game can play.
std::vector<Recording> RecordAll();
