#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Button;
class Image;

// The Play button with the level number above it. Hard levels are marked.
class NextLevelButton final : public Component {
public:
    struct Settings {
        Ref<SceneObject> level, place;
        Ref<Image> mark, frameSide, frame;
        Ref<Button> play;
    };
    explicit NextLevelButton(Settings settings) : _settings(std::move(settings)) {}

    Event<>& OnClicked() const;
    void Show(int level, int difficulty);
    void SetInteractable(bool isInteractable);
    // Hides the button until Appear() is called.
    void Hide();
    Tween Appear();
    // Draws attention to the button once it is enabled.
    void Promote();

private:
    Settings _settings;
};

// Placed at the lower edge.
NextLevelButton& AddNextLevelButton(SceneObject& safe);
