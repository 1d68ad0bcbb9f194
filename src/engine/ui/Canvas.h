#pragma once

#include "engine/draw/DrawList.h"
#include "engine/ui/UIRect.h"

#include <vector>

class Renderer;
class UIGraphic;
struct Template;

// Draws its object and all below it in another canvas order, without moving it in the tree. Tutorials
// highlight buttons this way.
class CanvasOrder final : public Component {
public:
    struct Settings {
        int order = 0;
    };
    explicit CanvasOrder(Settings settings) : order(settings.order) {}

    const int order;
};

// The root rectangle of the UI below its object. It covers the screen and is 1080 units wide, or wider where
// it would be less than 1920 high.
//
// A canvas below another one fills the rectangle there and keeps its own order.
//
// World positions of its objects are in screen pixels from the lower left corner.
class Canvas final : public UIRect {
public:
    struct Settings {
        int order = 0;  // canvases with a higher one are drawn on top
    };
    explicit Canvas(Settings settings);

    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }
    // Pixels per canvas unit.
    static float Scale();

    // Updates the layout of all canvases, as every frame does before drawing.
    static void LayOutAll();
    // Does so only if rectangles were enabled since, to place them before their first frame.
    static void LayOutNewcomers();
    static void NoteNewcomer();

    // Preloads art and letters of a view that will open below `parent`, by building it once invisibly, with
    // its inactive and transparent parts. Without `services` its components aren't injected.
    static void Prepare(const Template& view, SceneObject& parent, Resolver* services);
    static void Prepare(const std::vector<Sprite>& sprites, float scale = 1);
    // Whether a view is being built only for preloading. Templates then add examples of later content.
    static bool IsPreparing();

    // The topmost graphic at a screen position that catches touches.
    struct Hit {
        const UIGraphic* graphic = nullptr;
        SceneObject* target = nullptr;   // nearest object with an ITouchTarget, or null if disabled
        SceneObject* dragged = nullptr;  // nearest object with an IDragTarget
    };
    static Hit HitAt(glm::vec2 screenPosition);

    void OnEnable() override;
    void OnDisable() override;

private:
    // An element of the last layout, valid only until an object is destroyed.
    struct Element {
        const UIRect* rect = nullptr;
        const UIGraphic* graphic = nullptr;
        const Renderer* renderer = nullptr;  // instead of `graphic`
        // Accumulated from its object and those above.
        ClipBox clip{};
        float opacity = 1;
        float grey = 0;
        bool isInteractable = true, blocksTouches = true;
        int order = 0;

        bool IsOutOfSight() const;
        void Draw(DrawList& list) const;
    };

    friend struct ActiveCanvases;

    static void DrawAll(DrawList& list);
    void LayOutTree(std::vector<Element>& elements);
    static void Visit(const SceneObject& object, const Room& above, Element state,
                      std::vector<Element>& elements);

    int _order;
};
