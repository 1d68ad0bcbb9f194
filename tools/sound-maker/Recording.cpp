/*
 * Plays all scores and turns them into named recordings, which ToWav writes out as 16-bit WAV
 * data. Single sounds go through the shared room and the mastering and have one channel. The music
 * arrives complete, with its own hall and level.
 */
#include "tools/sound-maker/Recording.h"

#include "tools/sound-maker/Mastering.h"
#include "tools/sound-maker/Room.h"
#include "tools/sound-maker/Scores.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <iterator>
#include <utility>

namespace {

// All sounds share one room.
constexpr double ReverbSeconds = 0.4;
constexpr double ReverbLevel = 0.1;

Recording Finish(std::string name, const Sound& score) {
    // The room comes before the mastering, so that the reverb counts towards the loudness and its
    // tail is trimmed.
    Sound sound = Master(InRoom(score, ReverbSeconds, ReverbLevel));
    return {std::move(name), {std::move(sound.samples)}, int(SampleRate)};
}

// Writes the lowest byte first, as WAV demands: 0x1234 in two bytes becomes 34 12. Higher bytes
// are dropped.
void AddNumber(std::string& bytes, std::uint32_t number, int size) {
    for (int i = 0; i < size; ++i) bytes += char(number >> (8 * i) & 0xff);
}

}  // namespace

std::vector<Recording> RecordAll() {
    std::vector<Recording> all;
    for (const auto& scores : {BoardScores(), ScreenScores()})
        for (const Score& score : scores) all.push_back(Finish(std::string(score.name), score.play()));
    for (const Row& row : BoardRows())
        for (std::size_t i = 0; i < std::size(Steps); ++i)
            all.push_back(Finish(fmt::format("{}_{}", row.name, i + 1), row.play(Steps[i])));
    all.push_back(PlayMusic());
    return all;
}

std::string Recording::ToWav() const {
    // A frame holds one sample of two bytes for each channel, so 4 bytes in stereo. There must be
    // at least one channel, and all must be as long as the first.
    const auto frameSize = std::uint32_t(2 * channels.size());
    const auto size = std::uint32_t(frameSize * channels.front().size());

    std::string bytes = "RIFF";
    // The 36 bytes are the rest of the header after this field: 4 for WAVE, 24 for the format
    // block and 8 for the head of the data block.
    AddNumber(bytes, 36 + size, 4);
    bytes += "WAVEfmt ";
    AddNumber(bytes, 16, 4);
    AddNumber(bytes, 1, 2);  // PCM
    AddNumber(bytes, std::uint32_t(channels.size()), 2);
    AddNumber(bytes, std::uint32_t(samplesPerSecond), 4);
    AddNumber(bytes, std::uint32_t(samplesPerSecond) * frameSize, 4);
    AddNumber(bytes, frameSize, 2);
    AddNumber(bytes, 16, 2);
    bytes += "data";
    AddNumber(bytes, size, 4);
    // The channels alternate within each frame. A negative sample wraps around when made unsigned,
    // and its low two bytes are the two's complement that the format expects: -1.0 gives 0x8001.
    for (std::size_t i = 0; i < channels.front().size(); ++i)
        for (const std::vector<double>& channel : channels)
            AddNumber(bytes, std::uint32_t(std::lround(std::clamp(channel[i], -1.0, 1.0) * 32767)), 2);
    return bytes;
}
