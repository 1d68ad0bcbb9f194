/*
 * Turns shapes into vertices, indexes and batches that DrawDevice submits later. Begin() resets
 * everything; after that, paint, clip and effects are current state that applies to the shapes
 * added next. Paint is packed into each vertex, while clip, effects, texture stack and
 * Blend::Inside separate batches, which Use() checks before a shape's indexes are added. Batches
 * refer to textures by pointer, so these must live until the list is drawn.
 */
#include "engine/draw/DrawList.h"

#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"

#include <glm/matrix.hpp>

#include <algorithm>
#include <cmath>

// The largest growth and softness that a vertex can store for letters. The shader has the same constant.
constexpr float MaxGrowth = 0.2f;

// Stores each value in 8 bits, `a` lowest, after clamping it to 0 to 1. Adding 0.5 rounds to the
// nearest step: 0.5 becomes 128.
static std::uint32_t Packed(float a, float b, float c, float d) {
    const auto byte = [](float value) { return std::uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(a) | byte(b) << 8 | byte(c) << 16 | byte(d) << 24;
}

// Red at half opacity, (1, 0, 0, 0.5), is stored as the bytes 128, 0, 0, 128.
static std::uint32_t PackedColor(const Color& color) {
    return Packed(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
}

void DrawList::Begin(float pixelsPerUnit, const SceneObject* root) {
    _pixelsPerUnit = pixelsPerUnit;
    _root = root;
    _grownScale = 0;
    _vertices.clear();
    _indexes.clear();
    _batches.clear();
    _placedEffects.clear();
    _fade = 1;
    _clip = {};
    _effectsIndex = None;
    // Comes after the fade is reset, because SetPaint() multiplies it into the tint.
    SetPaint({});
}

// Relative to the root, if there is one, so that a subtree picture stays valid while its object moves.
Placement DrawList::PlacementOf(const SceneObject& object) const {
    if (!_root) {
        const WorldPose& pose = object.GetWorldPose();
        return {pose.axes, glm::vec2(pose.position)};
    }
    // The recursion ends at the root or at an object without a parent, whose own pose doesn't
    // count.
    if (&object == _root || !object.Parent()) return {};
    const float angle = glm::radians(object.Rotation());
    const glm::vec2 along{std::cos(angle), std::sin(angle)};
    const Placement own{{along * object.Scale().x, glm::vec2(-along.y, along.x) * object.Scale().y},
                        glm::vec2(object.Position())};
    return PlacementOf(*object.Parent()) * own;
}

Placement DrawList::PlacementOfWorld() const {
    if (!_root) return {};
    const WorldPose& pose = _root->GetWorldPose();
    const glm::mat2 inverse = glm::determinant(pose.axes) == 0 ? glm::mat2(0) : glm::inverse(pose.axes);
    // Solves world = axes * local + position for local. With axes of scale 2 and position 10,
    // world 14 becomes 0.5 * 14 - 5 = 2. Axes without an inverse send everything to the origin.
    return {inverse, -(inverse * glm::vec2(pose.position))};
}

void DrawList::SetPaint(const Paint& paint) {
    _paint = paint;
    _paint.tint.a *= _fade;
    _color = PackedColor(_paint.tint);
    // Glow makes the shader output alpha 0, so the colour is added to what lies below. The final 0
    // marks art, where AddGlyph() stores 1.
    _effects = Packed(paint.effects.grey, paint.effects.flash, paint.blend == Blend::Glow, 0);
}

void DrawList::Use(const Texture& texture) {
    const bool isInside = _paint.blend == Blend::Inside;
    // Only the last batch is compared, as joining an earlier one would change the drawing order:
    // stacks A, B, A take three batches.
    if (_batches.empty() || _batches.back().texture->Id() != texture.Id() ||
        _batches.back().isInside != isInside || _batches.back().clip != _clip ||
        _batches.back().effectsIndex != _effectsIndex)
        _batches.push_back({_indexes.size(), &texture, isInside, _clip, _effectsIndex});
    _layer = float(texture.Layer());
}

void DrawList::SetGraphicEffects(const GraphicEffects& effects, const Placement& place, glm::vec2 size) {
    // An index stays valid when the vector grows. Each call adds an entry, so even equal effects
    // start a new batch.
    _effectsIndex = _placedEffects.size();
    _placedEffects.push_back({effects, place, size});
}

void DrawList::AddCorners(const TextureArea& area, const std::array<glm::vec2, 4>& corners, Vertex vertex) {
    Use(*area.texture);
    vertex.layer = _layer;
    const auto first = std::uint32_t(_vertices.size());
    const std::array<glm::vec2, 4> art = {
        area.from, {area.to.x, area.from.y}, area.to, {area.from.x, area.to.y}};
    for (std::size_t i = 0; i < 4; ++i) {
        vertex.position = corners[i];
        vertex.art = art[i];
        _vertices.push_back(vertex);
    }
    // Two triangles share the diagonal from upper left to lower right. If `first` is 8, they are
    // 8, 9, 10 and 8, 10, 11.
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) _indexes.push_back(first + corner);
}

void DrawList::AddQuad(const TextureArea& area, const std::array<glm::vec2, 4>& corners) {
    if (_paint.tint.a <= 0) return;
    AddCorners(area, corners,
               {.color = _color, .effects = _effects, .clipBelowY = _paint.effects.clipBelowY});
}

void DrawList::AddGlyph(const TextureArea& area, const std::array<glm::vec2, 4>& corners, float growth,
                        float softness, float opacity) {
    // Premultiplied by zero opacity, the letter would add nothing, so it is left out.
    if (_paint.tint.a * opacity <= 0) return;
    AddCorners(area, corners,
               {.color = opacity == 1 ? _color : PackedColor(WithAlpha(_paint.tint, _paint.tint.a * opacity)),
                .effects = Packed(growth / MaxGrowth, softness / MaxGrowth, _paint.blend == Blend::Glow, 1),
                .clipBelowY = _paint.effects.clipBelowY});
}

void DrawList::BeginShape(const Texture& texture) {
    Use(texture);
    // Lets AddTriangle() count the shape's points from 0. Finish the shape before adding another,
    // which would change the layer and the numbering.
    _shapeBegin = std::uint32_t(_vertices.size());
}

void DrawList::AddPoint(const Point& point) {
    _vertices.push_back({point.position, point.art, PackedColor(point.color * _paint.tint), _effects,
                         _paint.effects.clipBelowY, _layer});
}

void DrawList::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    for (const std::uint32_t corner : {a, b, c}) _indexes.push_back(_shapeBegin + corner);
}

std::pair<glm::vec2, glm::vec2> DrawList::Bounds() const {
    glm::vec2 low{0}, high{0};
    // Starts at a vertex, since starting at zero would stretch the box to the origin. An empty
    // list gives zeros.
    if (!_vertices.empty()) low = high = _vertices.front().position;
    for (const Vertex& vertex : _vertices) {
        const glm::vec2 place(vertex.position.x, std::max(vertex.position.y, vertex.clipBelowY));
        low = glm::min(low, place);
        high = glm::max(high, place);
    }
    return {low, high};
}
