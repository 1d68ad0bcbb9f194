#pragma once

#include "engine/draw/DrawList.h"
#include "engine/ui/UIRect.h"

#include <vector>

class Renderer;
class UIGraphic;
struct Template;

// Lifts its object with all below it to another order among the canvases, and leaves it where it lies: a
// tutorial shows a button so.
class CanvasOrder final : public Component {
public:
    struct Settings {
        int order = 0;
    };
    explicit CanvasOrder(Settings settings) : order(settings.order) {}

    const int order;
};

// The screen as a rectangle for all UI below its object: 1080 units wide, and as high as the screen then is.
// On wide screens it gets wider instead of lower than 1920.
//
// One below another canvas fills the rectangle there and keeps its own order.
//
// In the world of its objects a unit is a pixel of the screen, counted from the lower left corner.
class Canvas final : public UIRect {
public:
    struct Settings {
        int order = 0;  // a canvas with a higher one lies over the others
    };
    explicit Canvas(Settings settings);

    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }
    // How many pixels a unit is.
    static float Scale();

    // Brings all rectangles up to date, as every frame does before drawing.
    static void LayOutAll();
    // The same only when rectangles have come since: so they stand in their places before their first frame.
    static void LayOutNewcomers();
    static void NoteNewcomer();

    // Gets art and letters of a view ready before it is opened below `parent`: it is built once without being
    // seen, with all that is still switched off or clear. `services` may be null; then components get none.
    static void Prepare(const Template& view, SceneObject& parent, Resolver* services);
    static void Prepare(const std::vector<Sprite>& sprites, float scale = 1);
    // Whether a view is built only for that. Its template then adds an example of what its presenter will.
    static bool IsPreparing();

    // What is touched at a place of the screen: the topmost graphic there that catches touches.
    struct Hit {
        const UIGraphic* graphic = nullptr;
        SceneObject* target = nullptr;   // with an ITouchTarget, there or above; null when none shall react
        SceneObject* dragged = nullptr;  // the same with an IDragTarget
    };
    static Hit HitAt(glm::vec2 screenPosition);

    void OnEnable() override;
    void OnDisable() override;

private:
    // One graphic as drawn in this frame. Used only right after the layout, while all objects live.
    struct Element {
        const UIRect* rect = nullptr;
        const UIGraphic* graphic = nullptr;
        const Renderer* renderer = nullptr;  // or this
        // What the groups and canvases above make of it.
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
