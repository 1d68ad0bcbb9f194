#pragma once

#include "engine/ui/UIGraphic.h"
#include "ui-framework/animation/UITweenModules.h"

// Tints a graphic on show and restores its own colour on hide.
class UITweenColor final : public UITweenModule {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<UIGraphic> target;
        Color color = White;
        float seconds = 0.15f;
        Ease ease = Ease::OutQuad;
    };
    explicit UITweenColor(Settings settings)
        : UITweenModule(settings.anim, settings.seconds, settings.seconds), _settings(std::move(settings)) {}

    void Show() override { BeginShow().Append(Move(true)); }  // starts from the current colour

    void OnCreate() override;

private:
    void Put(bool isShown) const override;
    Tween Move(bool isShown) const override;

    Settings _settings;
    Color _ownColor = White;
};
