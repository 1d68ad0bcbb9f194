#pragma once

#include "engine/scene/Scene.h"

// The services that live for the whole run.
void InstallGame(ContainerBuilder& builder);

// Where levels are played.
Scene GameScene();
