#pragma once

#include "SharedCode/Messages.h"

struct ServerGameConfig;
struct SharedGameConfig;

// The backend's level sequence: all banks of the progression in order, sent to clients in windows.
class BackendLevels {
public:
    BackendLevels(const SharedGameConfig& config, const ServerGameConfig& server);

    LevelProgressionLevelsResponse Answer(const LevelProgressionLevelsRequest& request) const;

private:
    // Maps a level index of the progression to an index in _levels; none after the end of the progression.
    std::optional<std::size_t> PlaceOf(std::int64_t index) const;

    LevelInfos _levels;
    std::size_t _loopFrom = 0;  // index of the first repeated level
};
