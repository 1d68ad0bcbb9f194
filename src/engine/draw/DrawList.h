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

// A box on the screen; one that nobody has set lets everything through.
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

// How the next shapes are painted.
struct Paint {
    Color tint = White;
    Blend blend = Blend::Normal;
    Effects effects;
};

// The triangles of one picture, gathered in the order in which they are drawn and handed over at once. What
// shares its stack of textures with the shape before is drawn together with it.
class DrawList {
public:
    // A point of a shape. `art` is a point of its texture.
    struct Point {
        glm::vec2 position;
        glm::vec2 art;
        Color color = White;
    };

    // Forgets everything. Positions count in units of `pixelsPerUnit`; with a `root`, from that object.
    void Begin(float pixelsPerUnit, const SceneObject* root = nullptr);

    float PixelsPerUnit() const { return _pixelsPerUnit; }
    // The scale of what has reached its own size. 0: nothing is known to grow.
    float GrownScale() const { return _grownScale; }
    void SetGrownScale(float scale) { _grownScale = scale; }
    // Where an object stands in this picture, and where the world does.
    Placement PlacementOf(const SceneObject& object) const;
    Placement PlacementOfWorld() const;

    void SetPaint(const Paint& paint);
    // All paints that follow are this much paler: what lies below an opacity group.
    void SetFade(float fade) { _fade = fade; }
    // Nothing is drawn outside of this part of the screen, in pixels from the lower left corner.
    void SetClip(const ClipBox& clip) { _clip = clip; }
    // What follows undergoes these together: a picture of this size around the middle of its place. Only on
    // the screen itself.
    void SetGraphicEffects(const GraphicEffects& effects, const Placement& place, glm::vec2 size);
    void ResetGraphicEffects() { _undergone = None; }

    // Corners: upper left, upper right, lower right, lower left.
    void AddQuad(const TextureArea& area, const std::array<glm::vec2, 4>& corners);
    // Any other shape: its points, then triangles of their indexes.
    void BeginShape(const Texture& texture);
    void AddPoint(const Point& point);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    // A letter: `growth` moves its edge outwards, `softness` blurs it, both in parts of the letters' size.
    void AddGlyph(const TextureArea& area, const std::array<glm::vec2, 4>& corners, float growth,
                  float softness, float opacity = 1);

    bool IsEmpty() const { return _indexes.empty(); }
    // The corners of the smallest box around everything.
    std::pair<glm::vec2, glm::vec2> Bounds() const;

private:
    friend class DrawDevice;

    struct Vertex {
        glm::vec2 position;
        glm::vec2 art;
        std::uint32_t color;    // multiplied by its alpha
        std::uint32_t effects;  // grey, flash, glow; for letters growth and softness instead of the first two
        float clipBelowY;
        float layer;  // of its texture
    };
    // What is drawn in one go.
    struct Batch {
        std::size_t begin;  // its first index
        const Texture* texture;
        bool isInside;
        ClipBox clip;
        std::size_t undergone;  // which of the graphic effects
    };
    struct Undergone {
        GraphicEffects effects;
        Placement place;
        glm::vec2 size;
    };
    static constexpr std::size_t None = std::numeric_limits<std::size_t>::max();

    // What is added from now on is drawn with this texture.
    void Use(const Texture& texture);
    void AddCorners(const TextureArea& area, const std::array<glm::vec2, 4>& corners, Vertex vertex);

    float _pixelsPerUnit = 1;
    float _grownScale = 0;
    const SceneObject* _root = nullptr;
    Paint _paint;
    float _fade = 1;
    ClipBox _clip;
    std::size_t _undergone = None;
    std::uint32_t _color = 0, _effects = 0;
    float _layer = 0;
    std::uint32_t _shapeBegin = 0;
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indexes;
    std::vector<Batch> _batches;
    std::vector<Undergone> _allUndergone;
};
