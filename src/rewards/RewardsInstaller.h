#pragma once

class ContainerBuilder;

// Registers balances and grants, for the whole run.
void InstallEconomy(ContainerBuilder& builder);
