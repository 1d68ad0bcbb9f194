#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Button;
class Image;

// The golden button that begins a level, and above it the level's number. A hard one is marked.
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
    // Hidden until it appears.
    void Hide();
    Tween Appear();
    // It is ready at last: a hop that nobody overlooks.
    void Promote();

private:
    Settings _settings;
};

// At the lower edge.
NextLevelButton& AddNextLevelButton(SceneObject& safe);
