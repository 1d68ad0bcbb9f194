#pragma once

class ContainerBuilder;

// Registers the session with the backend and all that lives by it: game configuration, inventory, rewards,
// levels and features. Needs the services of InstallOutside and InstallFramework.
void InstallLiveOps(ContainerBuilder& builder);
