/*
 * Replaces the sprite of an image when the component starts, and leaves the image as it is if
 * either the image or the new sprite is missing.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Image.h"

// Shows another sprite on this platform than the template does.
class PlatformSpriteSwitcher final : public Component {
public:
    struct Settings {
        Ref<Image> targetImage;
        Sprite androidSprite;
    };
    explicit PlatformSpriteSwitcher(Settings settings) : _settings(std::move(settings)) {}

    void OnStart() override {
        if (_settings.targetImage && _settings.androidSprite)
            _settings.targetImage->SetSprite(_settings.androidSprite);
    }

private:
    Settings _settings;
};
