#pragma once

class ContainerBuilder;
class SceneObject;

// Registers balances and grants, which last for the whole run.
void RegisterEconomy(ContainerBuilder& builder);
// Registers the animated payment of rewards, for a scene with views.
void RegisterRewards(ContainerBuilder& builder, SceneObject& scene);
