#pragma once

#include "board-views/pieces/PieceLook.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class SpriteRenderer;
class WorldText;

// The number of balls that a segment still needs, or of hits that its cover withstands. It scales up when it
// appears after the piece itself, and when the lock leaves its place.
class SegmentRemainingLabel final : public Component {
public:
    struct Settings {
        Ref<SpriteRenderer> rim, plate;
        Ref<WorldText> digits;
    };
    explicit SegmentRemainingLabel(Settings settings) : _settings(std::move(settings)) {}

    // Without a count it is hidden. `cell` is the middle of its cell.
    void Show(const std::optional<PieceLook::Count>& count, glm::vec2 cell);
    // Pulses after a ball or a hit that it counts.
    void Swell();

private:
    void Appear();

    Settings _settings;
    bool _isNew = true;
    glm::vec2 _scale{1};  // at rest
    glm::vec2 _place{0};
    Tween _scaling;
};
