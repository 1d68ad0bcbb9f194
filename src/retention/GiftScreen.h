#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Ref.h"

class Button;
class SceneObject;

// Opening of the daily gift screens: an opaque background with turning rays, and an entrance animation for
// the content.
struct GiftScreenLook {
    Color ground = Rgb(0xD5DDFB), rays = WithAlpha(White, 0.45f);
    float seconds = 0.5f;  // fade-in time of the background
    enum class Arrival { Grows, SlidesUp } arrival = Arrival::Grows;
};

// Returns the parent for the content.
SceneObject& AddGiftScreen(SceneObject& view, GiftScreenLook look);
Ref<Button> AddCloseInCorner(SceneObject& safeArea);
