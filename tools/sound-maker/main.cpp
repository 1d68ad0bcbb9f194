// Makes every sound of the game:
//     sound-maker assets/sounds
// The files are committed; run it again after changing a score, and look at what it prints.
#include "Mastering.h"
#include "Room.h"
#include "Scores.h"
#include "WavFile.h"

#include <fmt/format.h>

#include <exception>
#include <filesystem>
#include <string>

namespace {

// All things stand in the same room.
constexpr double ReverbSeconds = 0.4;
constexpr double ReverbLevel = 0.1;

void Save(const std::filesystem::path& folder, const std::string& name, const Sound& score) {
    const Sound sound = Master(InRoom(score, ReverbSeconds, ReverbLevel));
    WriteWav(folder / (name + ".wav"), {sound.samples}, int(SampleRate));
    fmt::print("{:20} {:5.2f} s  peak {:5.1f} dB  loudness {:5.1f} dB\n", name, sound.Seconds(),
               Peak(sound.samples), Loudness(sound.samples));
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) throw std::invalid_argument("Usage: sound-maker FOLDER");
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);

    for (const auto& scores : {BoardScores(), ScreenScores()})
        for (const Score& score : scores) Save(folder, std::string(score.name), score.play());
    for (const Row& row : BoardRows())
        for (std::size_t i = 0; i < std::size(Steps); ++i)
            Save(folder, fmt::format("{}_{}", row.name, i + 1), row.play(Steps[i]));
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
