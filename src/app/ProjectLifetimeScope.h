#pragma once

class ContainerBuilder;

// Registers the services that live for the whole run. Their order is the order in which they start and tick,
// and in which lists of them are gone through.
void ProjectLifetimeScope(ContainerBuilder& builder);
