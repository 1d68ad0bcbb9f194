#pragma once

#include <filesystem>

class ContainerBuilder;

// Registers local stand-ins for all external services. `remoteValues` is a JSON file, `gameConfig` the
// archive that ships with the game.
void RegisterOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                     std::filesystem::path remoteValues, std::filesystem::path gameConfig);
