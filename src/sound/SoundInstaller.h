#pragma once

class ContainerBuilder;

// Registers the player's sound and music settings and the players of sound effects.
void RegisterSound(ContainerBuilder& builder);
