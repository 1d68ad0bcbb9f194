#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <limits>

class DrawList;
class SubtreePicture;
struct Paint;

// What is on a later layer is drawn over all of the layers before.
//
// What is on the last one is drawn by the canvas above its object instead, in the order of the tree:
// particles, trails and lines on a screen. 128 canvas units are a unit of theirs when their object has that
// scale.
enum class SortingLayer : std::uint8_t { Background, Default, Highlight, Front, OnCanvas };

enum class Blend : std::uint8_t {
    Normal,
    Glow,    // adds its light to what lies below
    Inside,  // only where something is already drawn in the same subtree picture; elsewhere like Normal
};

// Numbers beyond colour that several components share on one renderer: read them, change yours, write them
// back.
struct Effects {
    static constexpr float NoClip = std::numeric_limits<float>::lowest();

    float clipBelowY = NoClip;  // nothing is drawn below this height of the world
    float grey = 0;             // 1 takes all colour out
    float flash = 0;            // 1 is plain white

    bool operator==(const Effects&) const = default;
};

// Everything that can be seen in the world. Drawn by sorting layer, then order, then depth (smaller z is
// nearer), then in the order in which the renderers were made.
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

    // Adds what is seen now; called by the painter.
    virtual void Draw(DrawList& list) const = 0;

protected:
    Renderer(Sorting sorting, Color tint);

    // To be called whenever the look changes, so that a picture of the subtree is drawn again.
    void Changed() { ++_lookVersion; }
    Paint GetPaint(Blend blend) const;
    void CopyLookTo(Renderer& copy) const;

private:
    friend class Painter;

    // What the painter knows since it last looked.
    struct Seen {
        unsigned pose = 0, pictures = 0;
        bool isKnown = false;
        SubtreePicture* picture = nullptr;  // the one that this is drawn in
        std::uint64_t placement = 0;        // a hash of the place in it
    };

    Sorting _sorting;
    Color _tint;
    Effects _effects;
    std::uint32_t _number;  // which renderer of the run this is
    std::uint32_t _lookVersion = 0;
    std::size_t _index = 0;  // among the painter's renderers
    Seen _seen;
};
