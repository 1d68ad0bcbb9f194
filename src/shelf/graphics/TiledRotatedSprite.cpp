/*
 * Draws one grid cell of a sprite, turned within its object. The setters only store a value and
 * call Changed; Draw derives the cell and the rotation from the settings each time.
 */
#include "shelf/graphics/TiledRotatedSprite.h"

#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

TiledRotatedSprite::TiledRotatedSprite(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint), _settings(std::move(settings)) {}

void TiledRotatedSprite::SetGridIndex(glm::vec2 index) {
    _settings.gridIndex = index;
    Changed();
}

void TiledRotatedSprite::SetTiling(glm::vec2 tiling) {
    _settings.tiling = tiling;
    Changed();
}

void TiledRotatedSprite::SetRotation(float degrees) {
    _settings.rotation = degrees;
    Changed();
}

void TiledRotatedSprite::Draw(DrawList& list) const {
    // The cell in fractions of the picture, so neither tiling component may be 0. Tiling 4, 2 with
    // index 1, 1 gives a side of 0.25, 0.5 and a cell from 0.25, 0.5 to 0.5, 1.
    const glm::vec2 side = 1.0f / _settings.tiling, from = side * _settings.gridIndex;
    const float angle = glm::radians(_settings.rotation), cos = std::cos(angle), sin = std::sin(angle);
    list.SetPaint(GetPaint(Blend::Normal));
    SpriteShape{.sprite = _settings.sprite, .size = _settings.size, .cell{from, from + side}}.Draw(
        list, list.PlacementOf(Object()) * Placement{.axes{cos, sin, -sin, cos}});
}

void TiledRotatedSprite::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<TiledRotatedSprite>(_settings));
}
