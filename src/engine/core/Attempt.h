#pragma once

#include "engine/core/Task.h"

#include <string>

// What fails in this part of a story is logged under the name of who tells it, and the story goes on. Only a
// cancelled one ends.
Task<> Attempt(std::string who, Task<> part);
