#pragma once

#include <filesystem>
#include <vector>

// Writes one or two channels of equal length as a WAV file of 16 bits.
void WriteWav(const std::filesystem::path& path, const std::vector<std::vector<double>>& channels,
              int samplesPerSecond);
