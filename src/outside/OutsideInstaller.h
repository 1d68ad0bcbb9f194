#pragma once

#include <filesystem>

class ContainerBuilder;

// Registers the stand-ins for the services beyond the device. The remote values are those of a JSON file.
void InstallOutside(ContainerBuilder& builder, const std::filesystem::path& dataFolder,
                    std::filesystem::path remoteValues);
