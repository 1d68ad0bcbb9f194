#pragma once

class ContainerBuilder;

// Registers the session with the backend and everything that depends on it: game configuration, inventory,
// rewards, levels and features. Requires the services of RegisterOutside and RegisterFramework.
void RegisterLiveOpsService(ContainerBuilder& builder);
