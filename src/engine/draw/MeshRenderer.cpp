/*
 * Draws triangles supplied by the game, textured with one sprite. Vertices are placed and mapped
 * into the sprite's texture area in their original order, so the mesh's indexes can be passed on
 * unchanged.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/draw/DrawList.h"
#include "engine/scene/SceneObject.h"

MeshRenderer::MeshRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint),
      _mesh(std::move(settings.mesh)),
      _sprite(settings.sprite),
      _blend(settings.blend) {}

void MeshRenderer::Draw(DrawList& list) const {
    const Placement place = list.PlacementOf(Object());
    // The larger axis decides the art's resolution, so a stretched mesh gets enough detail along
    // its longer direction.
    const float scale =
        std::max(place.Scale().x, place.Scale().y) * list.PixelsPerUnit() / ArtUnitsPerWorldUnit;
    const TextureArea area = ArtAtlas::Get().AreaFor(_sprite, scale);
    list.SetPaint(GetPaint(_blend));
    list.BeginShape(*area.texture);
    for (const Mesh::Vertex& vertex : _mesh.vertices)
        list.AddPoint({place.At(vertex.position), area.At(vertex.art), vertex.color});
    // One or two indexes left over at the end are ignored.
    for (std::size_t i = 0; i + 2 < _mesh.triangles.size(); i += 3)
        list.AddTriangle(_mesh.triangles[i], _mesh.triangles[i + 1], _mesh.triangles[i + 2]);
}

void MeshRenderer::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<MeshRenderer>({.mesh = _mesh, .sprite = _sprite, .blend = _blend}));
}
