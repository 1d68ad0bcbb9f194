#pragma once

#include <string>
#include <vector>

// A finished sound, ready to be saved.
struct Recording {
    std::string name;
    std::vector<std::vector<double>> channels;  // one or two, of equal length
    int samplesPerSecond;

    std::string ToWav() const;
};

// The background music, which loops seamlessly.
Recording PlayMusic();

// All sounds of the game.
std::vector<Recording> RecordAll();
