#pragma once

#include "SharedCode/Configs/Build/Sheet.h"

struct ServerGameConfig;
struct SharedGameConfig;

// Report errors between entries, such as unknown ids and bundles that contain themselves.
void Validate(const SharedGameConfig& config, ConfigFindings& findings);
void Validate(const ServerGameConfig& config, ConfigFindings& findings);
