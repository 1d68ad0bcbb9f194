#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/GraphicEffects.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class UIGraphic;

// Moves numbers of the effects of the picture beside it. Until it has been enabled for the first time, its
// calls do nothing; when it is disabled, its effects stay as they are.
class UIShaderFX : public Component {
public:
    void OnEnable() override;

protected:
    using Part = float& (*)(GraphicEffects&);

    bool HasPicture() const { return bool(_picture); }
    void Set(Part part, float value) const;
    // In the place of what `running` was about. Ends with the object.
    void Move(Tween& running, Part part, float value, float seconds, Ease ease = Ease::OutQuad) const;
    Tween To(Part part, float value, float seconds, Ease ease) const;

private:
    Ref<UIGraphic> _picture;
};

// A light that runs over the picture now and then. It begins by chance, so that neighbours don't shine as
// one.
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
