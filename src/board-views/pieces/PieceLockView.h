#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

class PieceModel;
class SpriteRenderer;
class WorldText;

// The lock on a piece, with the keys that it still needs, and the chains that hold it.
class PieceLockView final : public Component {
public:
    struct Settings {
        Ref<SceneObject> lock;
        Ref<SpriteRenderer> horizontalChain, verticalChain;
        Ref<SpriteRenderer> base, deep, light, plate;
        Ref<WorldText> keys;
    };
    explicit PieceLockView(Settings settings) : _settings(std::move(settings)) {}

    // A lock that has opened is gone.
    void Show(const PieceModel& piece, bool isUncovered);
    // A key has come, and others are still missing.
    void Bounce();
    // The last key has come.
    void Open();
    glm::vec2 LockPosition() const;  // in the world

private:
    Settings _settings;
    Tween _bouncing, _opening;
};
