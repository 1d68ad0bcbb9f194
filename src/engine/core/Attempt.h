#pragma once

#include "engine/core/Task.h"

#include <string>

// Awaits `part`. A failure is logged under the name `who` and swallowed; cancellation is passed on.
Task<> Attempt(std::string who, Task<> part);
