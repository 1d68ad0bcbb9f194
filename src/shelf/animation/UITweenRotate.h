#pragma once

#include "ui-framework/animation/UITweenModules.h"

// Rotates its object by `angle` on show, and back on hide.
class UITweenRotate final : public UITweenModule {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        float seconds = 0.3f, angle = 15;
        Ease ease = SoftEase();
        bool loops = false;  // a show then never completes
    };
    explicit UITweenRotate(Settings settings)
        : UITweenModule(settings.anim, settings.seconds, settings.seconds), _settings(std::move(settings)) {}

    void Show() override;

private:
    void Put(bool) const override { Part().SetTurn(0); }
    Tween Move(bool isShown) const override;

    Settings _settings;
};
