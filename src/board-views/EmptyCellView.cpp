/*
 * Colours one floor tile, its gate and its pressed edge. The gate's tints change at once, while
 * tile, edge and scale run on tweens; a new tween starts from the present look after the old one
 * is killed, so quick changes during a drag don't jump.
 */
#include "board-views/EmptyCellView.h"

#include "board-views/ColorUtilities.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"

constexpr float TweenSeconds = 0.2f;
constexpr float PressedScale = 0.95f;
constexpr float PressedTone = 0.35f;  // share of the piece's colour on the tile
constexpr float EdgeOpacity = 0.5f;
constexpr float GateFrameTone = 0.35f;

void EmptyCellView::SetConstraintColor(std::optional<ElementColor> color) {
    _constraintColor = color;
    _settings.gate->Object().SetActive(color.has_value());
    _settings.gateFrame->Object().SetActive(color.has_value());
    if (color) {
        const Tones& tones = ColorUtilities::GetElementTones(*color);
        _settings.gate->SetTint(tones.base);
        _settings.gateFrame->SetTint(Mix(tones.base, tones.deep, GateFrameTone));
    }
    // Also drops a colour left over from a drag.
    SetDisplayColor({});
}

static Tween FadeTo(Ref<SpriteRenderer> sprite, Color tint) {
    return Tween::To([sprite] { return sprite->Tint(); }, [sprite](Color now) { sprite->SetTint(now); }, tint,
                     TweenSeconds)
        .LinkTo(*sprite);
}

void EmptyCellView::SetDisplayColor(std::optional<ElementColor> color) {
    // Without a colour the edge keeps its own tone and only fades, so it doesn't change colour on
    // the way out.
    Color tile = _settings.floor, edge = WithAlpha(_settings.pressedEdge->Tint(), 0);
    if (color) {
        const Tones& tones = ColorUtilities::GetElementTones(*color);
        tile = Mix(_settings.floor, tones.base, PressedTone);
        edge = WithAlpha(tones.deep, EdgeOpacity);
        // Takes the new tone at once but keeps the present opacity, so the fade doesn't pass
        // through the last piece's colour.
        _settings.pressedEdge->SetTint(WithAlpha(tones.deep, _settings.pressedEdge->Opacity()));
    }
    _colorTween.Kill();
    _edgeTween.Kill();
    _colorTween = FadeTo(_settings.tile, tile);
    _edgeTween = FadeTo(_settings.pressedEdge, edge);
}

void EmptyCellView::SetPressed(bool isPressed) {
    _scaleTween.Kill();
    _scaleTween = ScaleTo(_settings.tile->Object(), glm::vec2(isPressed ? PressedScale : 1), TweenSeconds);
}
