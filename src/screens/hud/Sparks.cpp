/*
 * Adds a centred child with a particle system and overwrites the caller's start colour, fade,
 * layer and play-on-enable, so callers choose only shape, rate and motion.
 */
#include "screens/hud/Sparks.h"

#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

ParticleSystem& AddSparks(SceneObject& to, ParticleSystem::Settings settings) {
    SceneObject& sparks = to.AddChild("Sparks");
    sparks.Add<UIRect>(Kit::Middle({0, 0}));
    sparks.SetScale(ArtUnitsPerWorldUnit);
    settings.playOnEnable = false;
    settings.startColor = Kit::Gold.base;
    settings.colorOverLife = Gradient::FadeOut(0.5f);
    settings.layer = SortingLayer::OnCanvas;
    return sparks.Add<ParticleSystem>(std::move(settings));
}
