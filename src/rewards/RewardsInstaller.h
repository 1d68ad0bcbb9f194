#pragma once

class ContainerBuilder;
class SceneObject;

// Registers balances and grants, which last for the whole run.
void InstallEconomy(ContainerBuilder& builder);
// Registers the animated payment of rewards, for a scene with views.
void InstallRewards(ContainerBuilder& builder, SceneObject& scene);
