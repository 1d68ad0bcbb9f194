#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Ref.h"

class Button;
class SceneObject;

// How the screens of small daily gifts begin: rays turn on a ground that hides all below, and what stands on
// them comes in its own way.
struct GiftScreenLook {
    Color ground = Rgb(0xD5DDFB), rays = WithAlpha(White, 0.45f);
    float seconds = 0.5f;  // until the ground is there
    enum class Arrival { Grows, SlidesUp } arrival = Arrival::Grows;
};

// Gives back the place for what stands on them.
SceneObject& AddGiftScreen(SceneObject& view, GiftScreenLook look);
Ref<Button> AddCloseInCorner(SceneObject& safeArea);
