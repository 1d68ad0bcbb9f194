#pragma once

#include "SharedCode/Messages.h"

struct ServerGameConfig;
struct SharedGameConfig;

// The backend's road of levels: all banks of the progression one after the other, handed out in windows.
class BackendLevels {
public:
    BackendLevels(const SharedGameConfig& config, const ServerGameConfig& server);

    LevelProgressionLevelsResponse Answer(const LevelProgressionLevelsRequest& request) const;

private:
    // Where on the road the progression's level of this index lies; none when it has ended.
    std::optional<std::size_t> PlaceOf(std::int64_t index) const;

    LevelInfos _levels;
    std::size_t _loopFrom = 0;  // where the road goes on after its end
};
