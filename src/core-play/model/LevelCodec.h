#pragma once

#include "core-play/model/LevelData.h"

#include <optional>
#include <string>
#include <string_view>

// Levels as one line of text, "v1;g=4,3;e=FF0;…": the format of the backend, deep links and our own sheets.
namespace LevelCodec {

// Throws for a colour that has no code. `flipVerticalDispenser` swaps up and down.
std::string Encode(const LevelData& level, bool flipVerticalDispenser = false);

// Throws std::invalid_argument for text that it can't read. Walls aren't part of the text: they are placed
// around the playable cells.
LevelData Decode(std::string_view encoded);
// Keeps id, difficulty and duration of `level`, and its size if the text has none. On failure the level is
// left partly filled.
void DecodeInto(std::string_view encoded, LevelData& level);

}  // namespace LevelCodec

class ILevelDataDecoder {
public:
    virtual ~ILevelDataDecoder() = default;
    // Empty for text that is no level; errors are logged if it starts like one.
    virtual std::optional<LevelData> TryDecode(std::string_view encoded) = 0;
};

class LevelCodecLevelDataDecoder final : public ILevelDataDecoder {
public:
    std::optional<LevelData> TryDecode(std::string_view encoded) override;
};
