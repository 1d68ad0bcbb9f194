#pragma once

#include "SharedCode/Configs/Build/Sheet.h"

struct ServerGameConfig;
struct SharedGameConfig;

// What is wrong between the entries of a configuration: names that lead nowhere, bundles without end.
void Validate(const SharedGameConfig& config, ConfigFindings& findings);
void Validate(const ServerGameConfig& config, ConfigFindings& findings);
