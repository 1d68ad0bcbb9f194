#pragma once

#include "board-views/pieces/PieceLook.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class SpriteRenderer;
class WorldText;

// The number on a piece: how many balls it still needs, or how many blows its cover. It swells when it
// changes, and grows when it comes into view later than its piece.
class SegmentRemainingLabel final : public Component {
public:
    struct Settings {
        Ref<SpriteRenderer> rim, plate;
        Ref<WorldText> digits;
    };
    explicit SegmentRemainingLabel(Settings settings) : _settings(std::move(settings)) {}

    // Nothing hides it.
    void Show(const std::optional<PieceLook::Count>& count);

private:
    void Appear(float scale);
    void Swell(float from);

    Settings _settings;
    bool _isNew = true;
    Tween _scaling;
};
