#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/UIGraphic.h"
#include "events/saga/SagaMapPerspective.h"

// Draws a stretch of the road in perspective, fading out at both ends of its rectangle.
class SagaMapTrack final : public UIGraphic {
public:
    struct Settings {
        Sprite sprite;  // texture across the road's width
        float halfWidth = 92;
        float rowHeight = 24;
        float fadeTop = 140, fadeBottom = 45;
    };
    explicit SagaMapTrack(Settings settings) : UIGraphic(White, false), _settings(settings) {}

    struct Stretch {
        SagaMapPerspective perspective;
        float origin = 0;        // height of distance 0 above the lower edge
        float from = 0, to = 0;  // distances
        float widthScale = 1;
    };
    void Show(const Stretch& stretch) { _stretch = stretch; }

    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;

private:
    Settings _settings;
    Stretch _stretch;
};
