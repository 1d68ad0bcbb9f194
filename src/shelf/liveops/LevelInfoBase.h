#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"

// The key of a level. Libraries of it, written and read like those of levels, hold nothing else.
struct LevelInfoBase {
    LevelId id;

    RECORD(LevelInfoBase, (id, 1))
};
