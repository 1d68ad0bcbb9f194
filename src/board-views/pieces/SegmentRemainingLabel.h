#pragma once

#include "board-views/pieces/PieceLook.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class SpriteRenderer;
class WorldText;

// The number on a piece: how many balls it still needs, or how many blows its cover. It grows when it
// comes into view later than its piece.
class SegmentRemainingLabel final : public Component {
public:
    struct Settings {
        Ref<SpriteRenderer> rim, plate;
        Ref<WorldText> digits;
    };
    explicit SegmentRemainingLabel(Settings settings) : _settings(std::move(settings)) {}

    // Without a count it is hidden.
    void Show(const std::optional<PieceLook::Count>& count);
    // A ball or a blow that it counts has just come.
    void Swell();

private:
    void Appear();

    Settings _settings;
    bool _isNew = true;
    glm::vec2 _scale{1};  // at rest
    Tween _scaling;
};
