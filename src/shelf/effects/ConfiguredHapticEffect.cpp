/*
 * Gets the haptics player by injection and plays the effect at the chosen moments.
 */
#include "shelf/effects/ConfiguredHapticEffect.h"

#include "engine/container/Resolver.h"

void ConfiguredHapticEffect::Inject(Resolver& services) {
    services.Fill(_player);
}

void ConfiguredHapticEffect::PlayAt(PlayType moment) {
    // Each trigger is a bit: OnClick | OnRelease is 12, and 12 & 8 lets OnRelease through.
    if (int(_settings.playType) & int(moment)) Play();
}
