#pragma once

class ContainerBuilder;

// What developers of the game have over it. Players never see any of this: release builds go without.
void AddDebugTools();
// Their services for the whole run, after the game's own: some take the place of those.
void InstallDebugTools(ContainerBuilder& builder);
