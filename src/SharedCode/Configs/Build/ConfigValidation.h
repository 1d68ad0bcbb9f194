#pragma once

#include "SharedCode/Configs/Build/Sheet.h"

struct ServerGameConfig;
struct SharedGameConfig;

// Report errors between entries, such as unknown ids and bundles that contain themselves.
void BuildTimeValidate(const SharedGameConfig& config, ConfigFindings& findings);
void BuildTimeValidate(const ServerGameConfig& config, ConfigFindings& findings);
