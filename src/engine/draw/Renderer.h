#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <limits>

class DrawList;
class SubtreePicture;
struct Paint;

// Later layers are drawn over earlier ones.
//
// OnCanvas is for particles, trails and lines on a canvas, which draws them in the order of its tree. With an
// object scale of 128, one of their units is 128 canvas units.
enum class SortingLayer : std::uint8_t { Background, Default, Highlight, Front, OnCanvas };

enum class Blend : std::uint8_t {
    Normal,
    Glow,    // additive
    Inside,  // only over what is already drawn in the same subtree picture; outside of one like Normal
};

// Effects beyond the tint. Components may share one renderer: read, change your own fields, write back.
struct Effects {
    static constexpr float NoClip = std::numeric_limits<float>::lowest();

    float clipBelowY = NoClip;  // nothing is drawn below this y, in the space of the world or subtree picture
    float grey = 0;             // 1 is greyscale
    float flash = 0;            // 1 is plain white

    bool operator==(const Effects&) const = default;
};

// Base class of everything visible in the world. Drawn by sorting layer, order, depth (smaller z is nearer)
// and creation.
class Renderer : public Component {
public:
    struct Sorting {
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };

    SortingLayer GetSortingLayer() const { return _sorting.layer; }
    void SetSortingLayer(SortingLayer layer);
    int Order() const { return _sorting.order; }
    void SetOrder(int order);

    Color Tint() const { return _tint; }
    void SetTint(Color tint);
    float Opacity() const { return _tint.a; }
    void SetOpacity(float opacity) { SetTint(WithAlpha(_tint, opacity)); }

    const Effects& GetEffects() const { return _effects; }
    void SetEffects(const Effects& effects);

    void OnEnable() override;
    void OnDisable() override;

    // Adds its current look to `list`. Called by the painter, or by the canvas for SortingLayer::OnCanvas.
    virtual void Draw(DrawList& list) const = 0;

protected:
    Renderer(Sorting sorting, Color tint);

    // Call this whenever the look changes, so that cached subtree pictures are redrawn.
    void Changed() { ++_lookVersion; }
    Paint GetPaint(Blend blend) const;
    void CopyLookTo(Renderer& copy) const;

private:
    friend class Painter;

    // Cached by the painter.
    struct Seen {
        unsigned pose = 0, pictures = 0;
        bool isKnown = false;
        SubtreePicture* picture = nullptr;  // the innermost one that it is drawn in
        std::uint64_t placement = 0;        // hash of its placement there
    };

    Sorting _sorting;
    Color _tint;
    Effects _effects;
    std::uint32_t _number;  // in order of creation
    std::uint32_t _lookVersion = 0;
    std::size_t _index = 0;  // among the painter's renderers
    Seen _seen;
};
