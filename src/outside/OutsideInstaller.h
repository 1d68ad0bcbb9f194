#pragma once

#include <filesystem>

class ContainerBuilder;

// Registers the stand-ins for the services beyond the device. The remote values are those of a JSON file, the
// game configuration is the archive that ships with the game.
void InstallOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                    std::filesystem::path remoteValues, std::filesystem::path gameConfig);
