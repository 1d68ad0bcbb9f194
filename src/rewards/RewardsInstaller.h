#pragma once

class ContainerBuilder;
class SceneObject;

// Registers balances and grants, for the whole run.
void InstallEconomy(ContainerBuilder& builder);
// What pays rewards before the player's eyes, for a scene with views.
void InstallRewards(ContainerBuilder& builder, SceneObject& scene);
