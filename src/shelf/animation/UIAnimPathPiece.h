#pragma once

#include "ui-framework/animation/Curves.h"
#include "ui-framework/animation/UIAnimBase.h"

// Reveals one step of a path: a white arrow slides in, the path appears, a cyan arrow slides in. There is no
// exit animation: a hide never completes.
class UIAnimPathPiece final : public UIAnimBase {
public:
    struct Slide {
        float seconds = 0.3f, offsetX = -50;
        Ease ease = SoftEase();
    };
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> arrowWhite, path, arrowCyan;
        Slide whiteSlide, cyanSlide;
        float fadeSeconds = 0.2f, stepDelay = 0.05f;
    };
    explicit UIAnimPathPiece(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;

    void OnCreate() override;

private:
    Settings _settings;
    AnimatedPart _white, _path, _cyan;
};
