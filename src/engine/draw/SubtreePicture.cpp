/*
 * Shows the texture of a rendered subtree as one quad in the place of its object. While enabled,
 * it is entered with the painter twice, as a renderer and as a picture.
 */
#include "engine/draw/SubtreePicture.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"

SubtreePicture::SubtreePicture(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint),
      _root(settings.root),
      _ownPixelsPerUnit(settings.pixelsPerUnit) {}

// Defined here because destroying the unique_ptr needs the complete RenderTexture, which the
// header only declares.
SubtreePicture::~SubtreePicture() = default;

void SubtreePicture::OnEnable() {
    Renderer::OnEnable();
    Painter::Get().Enter(*this);
    _isStale = true;
}

void SubtreePicture::OnDisable() {
    Painter::Get().Leave(*this);
    Renderer::OnDisable();
}

void SubtreePicture::Draw(DrawList& list) const {
    if (!_texture) return;
    const Placement place = list.PlacementOf(Object());
    list.SetPaint(GetPaint(Blend::Normal));
    // Texture coordinate 1 goes to the upper corners and 0 to the lower ones.
    list.AddQuad({&_texture->Pixels(), {0, 1}, {1, 0}},
                 {place.At({_lowerLeft.x, _upperRight.y}), place.At(_upperRight),
                  place.At({_upperRight.x, _lowerLeft.y}), place.At(_lowerLeft)});
}

void SubtreePicture::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<SubtreePicture>());
}
