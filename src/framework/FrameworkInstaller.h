#pragma once

#include "framework/config/ConfigProviders.h"

#include <filesystem>

class ContainerBuilder;

// Registers every framework service that isn't registered yet. The caller has to register an IAnalytics, an
// IConversionDataEvents and an IRemoteConfigClient.
void RegisterFramework(ContainerBuilder& builder, std::filesystem::path dataFolder,
                       ReadResource readResource);
