#pragma once

class ContainerBuilder;

// Registers the services that live for the whole run. They start, tick and appear in injected lists in the
// order of registration.
void ProjectLifetimeScope(ContainerBuilder& builder);
