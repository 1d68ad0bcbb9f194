/*
 * Builds the whole WAV file in memory, the header first and then the samples, and writes it in one
 * go.
 */
#include "WavFile.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <stdexcept>
#include <string>

namespace {

// Puts the lowest byte first, as WAV requires: 44100 in 4 bytes becomes 44 ac 00 00.
void AddNumber(std::string& bytes, std::uint32_t number, int size) {
    for (int i = 0; i < size; ++i) bytes += char(number >> (8 * i) & 0xff);
}

}  // namespace

void WriteWav(const std::filesystem::path& path, const std::vector<std::vector<double>>& channels,
              int samplesPerSecond) {
    const auto frame = std::uint32_t(2 * channels.size());
    const auto size = std::uint32_t(frame * channels.front().size());

    std::string bytes = "RIFF";
    // Counts what follows this field: 36 more bytes of header, then the samples.
    AddNumber(bytes, 36 + size, 4);
    bytes += "WAVEfmt ";
    AddNumber(bytes, 16, 4);
    AddNumber(bytes, 1, 2);  // plain samples
    AddNumber(bytes, std::uint32_t(channels.size()), 2);
    AddNumber(bytes, std::uint32_t(samplesPerSecond), 4);
    AddNumber(bytes, std::uint32_t(samplesPerSecond) * frame, 4);
    AddNumber(bytes, frame, 2);
    AddNumber(bytes, 16, 2);
    bytes += "data";
    AddNumber(bytes, size, 4);
    // Channels alternate within a frame. Negative samples keep their two's complement in the low
    // two bytes: -1.0 becomes -32767, stored as 01 80.
    for (std::size_t i = 0; i < channels.front().size(); ++i)
        for (const std::vector<double>& channel : channels)
            AddNumber(bytes, std::uint32_t(std::lround(std::clamp(channel[i], -1.0, 1.0) * 32767)), 2);

    std::ofstream file(path, std::ios::binary);
    file << bytes;
    // Closing flushes the buffer, so the check below also catches late write errors.
    file.close();
    if (!file) throw std::runtime_error(fmt::format("Cannot write {}", path.string()));
}
