#pragma once

#include "framework/config/ConfigProviders.h"

#include <filesystem>

class ContainerBuilder;

// Registers all services of the framework that nobody has registered yet. They need an IAnalytics, an
// IConversionDataEvents and an IRemoteConfigClient from outside.
void InstallFramework(ContainerBuilder& builder, std::filesystem::path dataFolder, ReadResource readResource);
