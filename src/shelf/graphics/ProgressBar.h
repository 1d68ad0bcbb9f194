#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Image.h"

#include <glm/common.hpp>

#include <algorithm>

// A bar whose picture is shown in part. If the ends of the picture don't belong to the bar, the progress can
// be mapped onto the part between them.
class ProgressBar final : public Component {
public:
    struct Settings {
        Ref<Image> fillImage;
        bool useRemapValue = false;
        float minRemapFillAmount = 0, maxRemapFillAmount = 1;
    };
    explicit ProgressBar(Settings settings) : _settings(std::move(settings)) {}

    void FillAmount(float progress) {
        _settings.fillImage->SetShown(GetFillAmountRemappedAndClamped(progress));
    }
    float GetFillAmountRemappedAndClamped(float progress) const {
        const float part = std::clamp(progress, 0.0f, 1.0f);
        return _settings.useRemapValue
                   ? glm::mix(_settings.minRemapFillAmount, _settings.maxRemapFillAmount, part)
                   : part;
    }
    // Replaces a running animation.
    Tween FillAmountAnimationSequence(float progress, float seconds) {
        _filling.Kill();
        const Ref<Image> image = _settings.fillImage;
        _filling =
            Tween::To([image] { return image->Shown(); }, [image](float shown) { image->SetShown(shown); },
                      GetFillAmountRemappedAndClamped(progress), seconds)
                .LinkTo(*image);
        return _filling;
    }
    void SetProgressBarColor(Color color) { _settings.fillImage->SetTint(color); }

private:
    Settings _settings;
    Tween _filling;
};
