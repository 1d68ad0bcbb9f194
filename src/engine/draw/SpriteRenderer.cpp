/*
 * Draws one sprite by handing its settings to a SpriteShape at the object's placement. Setters
 * store the new value and call Changed(), and Draw() reads everything afresh, so nothing derived
 * is kept.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"

SpriteRenderer::SpriteRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint),
      _sprite(settings.sprite),
      _size(settings.size),
      _fill(settings.fill),
      _blend(settings.blend),
      _flipX(settings.flipX),
      _flipY(settings.flipY) {}

void SpriteRenderer::SetSprite(const Sprite& sprite) {
    if (sprite == _sprite) return;
    _sprite = sprite;
    Changed();
}

// Art 256 units wide gives 2 world units. This is computed on each call, so without a size of its
// own the renderer follows a change of sprite.
glm::vec2 SpriteRenderer::Size() const {
    return _size.value_or(_sprite.Size() / ArtUnitsPerWorldUnit);
}

void SpriteRenderer::SetSize(std::optional<glm::vec2> size) {
    _size = size;
    Changed();
}

void SpriteRenderer::SetFlip(bool x, bool y) {
    _flipX = x;
    _flipY = y;
    Changed();
}

void SpriteRenderer::Draw(DrawList& list) const {
    list.SetPaint(GetPaint(_blend));
    SpriteShape{_sprite, Size(), 1 / ArtUnitsPerWorldUnit, _fill, _flipX, _flipY}.Draw(
        list, list.PlacementOf(Object()));
}

// `_size` is handed on as it is, so an unset size stays unset in the copy. Tint, sorting and
// effects follow through CopyLookTo().
void SpriteRenderer::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<SpriteRenderer>({.sprite = _sprite,
                                         .size = _size,
                                         .fill = _fill,
                                         .flipX = _flipX,
                                         .flipY = _flipY,
                                         .blend = _blend}));
}
