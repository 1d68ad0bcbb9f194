// Generates all sounds of the game:
//     sound-maker assets/sounds
// The files are committed: run it again after changing a score, and check the levels that it prints.
#include "tools/sound-maker/Mastering.h"
#include "tools/sound-maker/Recording.h"

#include <fmt/format.h>

#include <exception>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace {

void Save(const Recording& recording, const std::filesystem::path& folder) {
    const std::filesystem::path path = folder / (recording.name + ".wav");
    std::ofstream file(path, std::ios::binary);
    file << recording.ToWav();
    file.close();
    if (!file) throw std::runtime_error(fmt::format("Cannot write {}", path.string()));

    const std::vector<double>& samples = recording.channels.front();
    fmt::print("{:20} {:5.2f} s  peak {:5.1f} dB  loudness {:5.1f} dB\n", recording.name,
               double(samples.size()) / recording.samplesPerSecond, Peak(samples),
               Loudness(samples, recording.samplesPerSecond));
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) throw std::invalid_argument("Usage: sound-maker FOLDER");
    std::filesystem::create_directories(arguments[1]);
    for (const Recording& recording : RecordAll()) Save(recording, arguments[1]);
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
