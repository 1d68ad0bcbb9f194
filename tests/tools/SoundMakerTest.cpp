/*
 * Checks the rendered sounds in two ways: as WAV bytes against the files in assets/sounds, and as
 * raw samples per channel against limits on loudness and on the edges of a sound. Both tests read
 * the same recordings, which are rendered once, at the first call. The byte comparison relies on
 * equal sizes, so header and size are asserted before any sample is read.
 */
#include "tools/sound-maker/Mastering.h"
#include "tools/sound-maker/Recording.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <iterator>

namespace {

constexpr std::size_t HeaderSize = 44;

// The largest difference between the samples of two files. Small ones come from rounding on other machines.
int Difference(const std::string& one, const std::string& other) {
    int largest = 0;
    const auto sample = [](const std::string& wav, std::size_t i) {
        // The low byte comes first: FF FF gives 0xFFFF, which the cast turns into -1. Without the
        // step through uint8_t, a low byte from 0x80 up would be negative and overwrite the high
        // byte.
        return std::int16_t(std::uint8_t(wav[i]) | std::uint8_t(wav[i + 1]) << 8);
    };
    // Reads pairs up to the end of the first string, so the second must be as long and the size
    // even.
    for (std::size_t i = HeaderSize; i < one.size(); i += 2)
        largest = std::max(largest, std::abs(sample(one, i) - sample(other, i)));
    return largest;
}

const std::vector<Recording>& Recordings() {
    static const std::vector<Recording> all = RecordAll();
    return all;
}

TEST(SoundMaker, CommittedSoundsMatchTheirScores) {
    for (const Recording& recording : Recordings()) {
        SCOPED_TRACE(recording.name + ": run sound-maker again");
        std::ifstream file("assets/sounds/" + recording.name + ".wav", std::ios::binary);
        const std::string shipped{std::istreambuf_iterator(file), {}}, made = recording.ToWav();
        // A file that can't be read gives an empty string and fails here, which ends the test.
        ASSERT_EQ(shipped.substr(0, HeaderSize), made.substr(0, HeaderSize));
        ASSERT_EQ(shipped.size(), made.size());
        EXPECT_LE(Difference(shipped, made), 3);
    }
}

TEST(SoundMaker, NothingClicksOrClips) {
    for (const Recording& recording : Recordings())
        for (const std::vector<double>& samples : recording.channels) {
            SCOPED_TRACE(recording.name);
            EXPECT_LE(Peak(samples), HighestPeak + 0.01);
            if (recording.name == "music") {
                // The loop is seamless: the step from its end to its beginning is like the one before.
                const double before = samples.back() - *std::prev(samples.end(), 2);
                // If the last samples are 0.10 and 0.12, the first one has to be about 0.14.
                EXPECT_NEAR(samples.front() - samples.back(), before, 0.01);
            } else {
                // Other sounds begin and end at silence, as a jump from or to it would be heard as
                // a click.
                EXPECT_NEAR(samples.front(), 0, 0.001);
                EXPECT_NEAR(samples.back(), 0, 0.001);
            }
        }
}

}  // namespace
