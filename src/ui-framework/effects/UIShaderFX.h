#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/GraphicEffects.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class UIGraphic;

// Animates the effects of its object's graphic. Calls before the first OnEnable are no-ops. Disabling the
// component doesn't reset the effects.
class UIShaderFX : public Component {
public:
    void OnEnable() override;

protected:
    using Part = float& (*)(GraphicEffects&);

    bool HasPicture() const { return bool(_picture); }
    void Set(Part part, float value) const;
    // Replaces the animation in `running`. Ends with the object.
    void Move(Tween& running, Part part, float value, float seconds, Ease ease = Ease::OutQuad) const;
    Tween To(Part part, float value, float seconds, Ease ease) const;

private:
    Ref<UIGraphic> _picture;
};

// A shine that sweeps over the picture repeatedly. The random start keeps neighbours out of step.
class UIShineLauncher final : public UIShaderFX {
public:
    struct Settings {
        float minDelay = 0, maxDelay = 3;  // after it is enabled
        float seconds = 1.2f, pause = 2.8f;
    };
    explicit UIShineLauncher(Settings settings) : _settings(settings) {}

    void OnEnable() override;
    void OnDisable() override;

private:
    Settings _settings;
    Tween _shining;
};
