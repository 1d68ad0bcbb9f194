#pragma once

#include "core-play/model/Cell.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <vector>

class PieceModel;
class SpriteRenderer;
class WorldText;

// The lock on a piece, with its chains and the number of keys that it still needs.
class PieceLockView final : public Component {
public:
    struct Settings {
        Ref<SceneObject> lock;
        Ref<SpriteRenderer> horizontalChain, verticalChain;
        Ref<SpriteRenderer> base, deep, light, plate;
        Ref<WorldText> keys;
    };
    explicit PieceLockView(Settings settings) : _settings(std::move(settings)) {}

    // Hides the lock once it is open, and while the piece has no visible cells.
    void Show(const PieceModel& piece, const std::vector<Cell>& visible);
    // For a key that doesn't open the lock yet.
    void Bounce();
    // For the last key.
    void Open();
    glm::vec2 LockPosition() const;  // in the world

private:
    Settings _settings;
    glm::vec2 _scale{1};  // of the lock at rest
    Tween _bouncing, _opening;
};
