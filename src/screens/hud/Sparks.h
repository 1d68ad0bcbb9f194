#pragma once

#include "engine/draw/ParticleSystem.h"

// Golden particles from the middle of a rectangle on a canvas. Nothing is emitted before Play().
ParticleSystem& AddSparks(SceneObject& to, ParticleSystem::Settings settings);
