#pragma once

#include "engine/draw/ArtAtlas.h"
#include "engine/draw/Color.h"
#include "engine/draw/GraphicEffects.h"
#include "engine/draw/Placement.h"
#include "engine/draw/Renderer.h"

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

class SceneObject;

// A clipping rectangle on the screen. By default nothing is clipped.
struct ClipBox {
    glm::vec2 from{std::numeric_limits<float>::lowest()}, to{std::numeric_limits<float>::max()};

    ClipBox Within(const ClipBox& other) const {
        return {glm::max(from, other.from), glm::min(to, other.to)};
    }
    bool Contains(glm::vec2 point) const {
        return point.x >= from.x && point.y >= from.y && point.x <= to.x && point.y <= to.y;
    }
    bool IsEmpty() const { return to.x <= from.x || to.y <= from.y; }
    bool operator==(const ClipBox&) const = default;
};

// Applies to all shapes that are added after DrawList::SetPaint().
struct Paint {
    Color tint = White;
    Blend blend = Blend::Normal;
    Effects effects;
};

// Collects triangles in drawing order, to be submitted at once. Consecutive shapes share a draw call if their
// textures are in one stack and no other state changes.
class DrawList {
public:
    // A vertex of a shape. `art` is in texture coordinates.
    struct Point {
        glm::vec2 position;
        glm::vec2 art;
        Color color = White;
    };

    // Clears the list. Positions are in units of `pixelsPerUnit` pixels, relative to `root` if given.
    void Begin(float pixelsPerUnit, const SceneObject* root = nullptr);

    float PixelsPerUnit() const { return _pixelsPerUnit; }
    // The final scale of elements that are still growing, for ArtAtlas::AreaFor(). 0: unknown.
    float GrownScale() const { return _grownScale; }
    void SetGrownScale(float scale) { _grownScale = scale; }
    // The placement of an object, or of the world, in the space of this list.
    Placement PlacementOf(const SceneObject& object) const;
    Placement PlacementOfWorld() const;

    void SetPaint(const Paint& paint);
    // Multiplies the opacity of all paints that are set afterwards, for opacity groups.
    void SetFade(float fade) { _fade = fade; }
    // Clips the shapes that follow to a part of the screen, in pixels from the lower left corner.
    void SetClip(const ClipBox& clip) { _clip = clip; }
    // Applies the effects to all shapes that follow as one picture of this size, centred on the origin of
    // `place`. Only works in lists that are drawn to the screen.
    void SetGraphicEffects(const GraphicEffects& effects, const Placement& place, glm::vec2 size);
    void ResetGraphicEffects() { _effectsIndex = None; }

    // Corners: upper left, upper right, lower right, lower left.
    void AddQuad(const TextureArea& area, const std::array<glm::vec2, 4>& corners);
    // Begins any other shape: add its points, then triangles of their indexes.
    void BeginShape(const Texture& texture);
    void AddPoint(const Point& point);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    // `growth` expands the letter's outline and `softness` blurs it, both relative to the font size.
    void AddGlyph(const TextureArea& area, const std::array<glm::vec2, 4>& corners, float growth,
                  float softness, float opacity = 1);

    bool IsEmpty() const { return _indexes.empty(); }
    // The lower left and upper right corners of the bounding box, without what Effects::clipBelowY hides.
    std::pair<glm::vec2, glm::vec2> Bounds() const;

private:
    friend class DrawDevice;

    struct Vertex {
        glm::vec2 position;
        glm::vec2 art;
        std::uint32_t color;    // premultiplied by alpha
        std::uint32_t effects;  // grey, flash, glow, 0; for letters growth, softness, glow, 1
        float clipBelowY;
        float layer;  // of its texture
    };
    // One draw call.
    struct Batch {
        std::size_t begin;  // its first index
        const Texture* texture;
        bool isInside;
        ClipBox clip;
        std::size_t effectsIndex;  // index in _placedEffects, or None
    };
    struct PlacedEffects {
        GraphicEffects effects;
        Placement place;
        glm::vec2 size;
    };
    static constexpr std::size_t None = std::numeric_limits<std::size_t>::max();

    // Starts a new batch if the texture stack or other state has changed.
    void Use(const Texture& texture);
    void AddCorners(const TextureArea& area, const std::array<glm::vec2, 4>& corners, Vertex vertex);

    float _pixelsPerUnit = 1;
    float _grownScale = 0;
    const SceneObject* _root = nullptr;
    Paint _paint;
    float _fade = 1;
    ClipBox _clip;
    std::size_t _effectsIndex = None;
    std::uint32_t _color = 0, _effects = 0;
    float _layer = 0;
    std::uint32_t _shapeBegin = 0;
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indexes;
    std::vector<Batch> _batches;
    std::vector<PlacedEffects> _placedEffects;
};
