/*
 * Switches a container and sets the opacity of a group to match, both through SetVisible(). On
 * creation it tints the background if a colour is given, and then hides the panel if it is to
 * start disabled.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"

#include <optional>

// Shows and hides a season panel together with its background.
class SeasonChallengeViewActivatorView final : public Component {
public:
    struct Settings {
        Ref<SceneObject> container;
        Ref<Image> background;
        Ref<OpacityGroup> group;  // of both
        bool startDisabled = true;
        std::optional<Color> overrideColor = Color{0, 0, 0, 0.8f};
    };
    explicit SeasonChallengeViewActivatorView(Settings settings) : _settings(std::move(settings)) {}

    void SetVisible(bool isVisible) {
        _settings.container->SetActive(isVisible);
        // The background isn't switched off itself, so it is the group's opacity that hides it.
        _settings.group->SetOpacity(isVisible ? 1 : 0);
    }

    void OnCreate() override {
        if (_settings.overrideColor) _settings.background->SetTint(*_settings.overrideColor);
        // Otherwise nothing is switched, and the panel keeps the state it was built with.
        if (_settings.startDisabled) SetVisible(false);
    }

private:
    Settings _settings;
};
