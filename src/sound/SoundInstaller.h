#pragma once

class ContainerBuilder;

// Registers the player's switches for sound and music, and who plays sound effects.
void InstallSound(ContainerBuilder& builder);
