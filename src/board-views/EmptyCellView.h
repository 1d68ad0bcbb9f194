#pragma once

#include "core-play/model/Cell.h"
#include "core-play/model/ElementColor.h"
#include "engine/core/Tween.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <optional>

class SpriteRenderer;

// One tile of the floor. While a piece is dragged, the tiles on which it would land sink and take its colour.
class EmptyCellView final : public Component {
public:
    struct Settings {
        Ref<SpriteRenderer> tile;
        Ref<SpriteRenderer> pressedEdge;
        Ref<SpriteRenderer> gate, gateFrame;  // shown where only one colour may stand
        Color floor = White;
    };
    explicit EmptyCellView(Settings settings) : _settings(std::move(settings)) {}

    void Setup(Cell cell) { _position = cell; }
    Cell Position() const { return _position; }

    // Only segments of this colour may stand here.
    void SetConstraintColor(std::optional<ElementColor> color);
    bool HasConstraintColor() const { return _constraintColor.has_value(); }

    // Without a colour the tile returns to its own.
    void SetDisplayColor(std::optional<ElementColor> color);
    void SetPressed(bool isPressed);

private:
    Settings _settings;
    Cell _position{0, 0};
    std::optional<ElementColor> _constraintColor;
    Tween _colorTween, _edgeTween, _scaleTween;
};
