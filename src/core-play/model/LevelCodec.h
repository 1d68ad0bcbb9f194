#pragma once

#include "core-play/model/LevelData.h"

#include <optional>
#include <string>
#include <string_view>

// Levels as one line of text, "v1;g=4,3;e=FF0;…": how the backend, deep links and our own sheets carry them.
namespace LevelCodec {

// Throws for a colour that has no code. `flipVerticalDispenser` swaps up and down.
std::string Encode(const LevelData& level, bool flipVerticalDispenser = false);

// Throws std::invalid_argument at the first thing that it can't read. The walls are not in the text: they are
// the ring around the playable cells.
LevelData Decode(std::string_view encoded);

}  // namespace LevelCodec

class ILevelDataDecoder {
public:
    virtual ~ILevelDataDecoder() = default;
    // Nothing for a text that is no level. If it begins like one, the log says what is wrong with it.
    virtual std::optional<LevelData> TryDecode(std::string_view encoded) = 0;
};

class LevelCodecLevelDataDecoder final : public ILevelDataDecoder {
public:
    std::optional<LevelData> TryDecode(std::string_view encoded) override;
};
