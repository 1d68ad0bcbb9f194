#pragma once

// What developers of the game have over it. Players never see any of this: release builds go without.
void AddDebugTools();
