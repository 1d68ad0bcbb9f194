#pragma once

// Adds the debug tools. Not part of release builds.
void AddDebugTools();
