#pragma once

#include "SharedCode/Configs/Build/Sheet.h"

struct ServerGameConfig;
struct SharedGameConfig;

// Reports errors between entries, such as unknown ids, and values with which a part of the game wouldn't
// work.
void BuildTimeValidate(const SharedGameConfig& shared, const ServerGameConfig& server,
                       ConfigFindings& findings);
