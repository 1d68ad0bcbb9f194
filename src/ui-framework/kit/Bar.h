#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "ui-framework/kit/Tones.h"

class Image;
class UIRect;

// The filling of a progress bar: a capsule that grows from the left.
class Bar final : public Component {
public:
    struct Settings {
        Ref<UIRect> filling;
        Ref<Image> deep, base, light;  // its body
        float height = 0;              // of the filling
    };
    explicit Bar(Settings settings) : _settings(std::move(settings)) {}

    void SetTones(const Tones& tones);
    float Shown() const { return _shown; }
    void SetShown(float part);
    Tween ShowUpTo(float part, float seconds);

    void OnCreate() override { SetShown(_shown); }

private:
    Settings _settings;
    float _shown = 0;
};
