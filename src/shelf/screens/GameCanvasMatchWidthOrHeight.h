#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "shelf/screens/DeviceFormFactor.h"

#include <glm/common.hpp>
#include <glm/exponential.hpp>

#include <cmath>

// Scales everything below it so that the screen is as wide or as high as the reference, or something between.
// Belongs directly below a canvas.
class GameCanvasMatchWidthOrHeight final : public UIRect {
public:
    struct Settings {
        float phoneMatch = 0, tabletMatch = 1;  // 0: the width counts, 1: the height
        glm::vec2 reference{1080, 1920};
    };
    explicit GameCanvasMatchWidthOrHeight(Settings match)
        : UIRect(UIRect::Settings::Filling()), _match(match) {}

    void LayOut(const Room& above) override {
        const bool isTablet = GetDeviceFormFactor() == DeviceFormFactor::Tablet;
        const glm::vec2 fit = glm::log2(Device::Get().ScreenSize() / _match.reference);
        const float scale =
            std::exp2(glm::mix(fit.x, fit.y, isTablet ? _match.tabletMatch : _match.phoneMatch)) /
            Canvas::Scale();
        Object().SetScale(scale);
        Place(above.begin + above.size / 2.0f, above.size / scale);
    }

private:
    Settings _match;
};
