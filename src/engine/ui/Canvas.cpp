/*
 * Lays out the UI tree and flattens it into a list of elements that drawing and touch search
 * share. LayOutAll starts at the outermost canvases, and Visit walks down from there, handing
 * clip, opacity, order and touch flags from parent to child. DrawAll goes through the sorted
 * elements forwards, HitAt backwards, and both lay out anew first. Prepare runs the same walk on a
 * temporary tree with its own list, to load art ahead of time.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/TypeName.h"
#include "engine/device/Device.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIGraphic.h"

#include <algorithm>

constexpr glm::vec2 SmallestSize{1080, 1920};

// How far outlines, shadows and animated letters may extend beyond their rectangle.
constexpr float MaxBeyondRect = 100;

constexpr float DisabledOpacity = 0.6f, DisabledGrey = 0.8f;

// All active canvases, lowest first, and the elements of their last layout.
struct ActiveCanvases {
    std::vector<Canvas*> all;
    std::vector<Canvas::Element> elements;
    Subscription drawing;
    bool hasNewcomers = false;
};

static ActiveCanvases& Active() {
    static ProcessWide<ActiveCanvases> canvases;
    return *canvases;
}

Canvas::Canvas(Settings settings) : UIRect(UIRect::Settings::Filling()), _order(settings.order) {}

void Canvas::OnEnable() {
    UIRect::OnEnable();
    ActiveCanvases& active = Active();
    if (active.all.empty()) active.drawing = Painter::Get().OnDrawScreen.Subscribe(&Canvas::DrawAll);
    active.all.push_back(this);
}

void Canvas::OnDisable() {
    std::erase(Active().all, this);
}

// The smaller ratio wins, so that both minimum lengths fit. A screen of 1536 x 2048 gives
// min(1.42, 1.07) = 1.07, hence a canvas of 1440 x 1920 units.
float Canvas::Scale() {
    const glm::vec2 scale = Device::Get().ScreenSize() / SmallestSize;
    return std::min(scale.x, scale.y);
}

// Both sorts are stable: canvases of equal order keep their relative places, and elements of equal
// order stay in tree order, so children are drawn over their parents.
void Canvas::LayOutAll() {
    std::vector<Canvas*>& canvases = Active().all;
    const auto isLower = [](const Canvas* a, const Canvas* b) { return a->_order < b->_order; };
    if (!std::is_sorted(canvases.begin(), canvases.end(), isLower))
        std::stable_sort(canvases.begin(), canvases.end(), isLower);
    std::vector<Element>& elements = Active().elements;
    Active().hasNewcomers = false;
    elements.clear();
    for (Canvas* canvas : canvases) {
        // Visit reaches a canvas below another one from there; starting at it here too would list
        // its elements twice. The search begins at the parent because FindAbove includes the
        // object itself.
        const SceneObject* const parent = canvas->Object().Parent();
        if (!parent || !parent->FindAbove<Canvas>()) canvas->LayOutTree(elements);
    }
    // stable_sort allocates, and this runs in every frame.
    if (!std::ranges::is_sorted(elements, {}, &Element::order))
        std::ranges::stable_sort(elements, {}, &Element::order);
}

void Canvas::NoteNewcomer() {
    Active().hasNewcomers = true;
}

void Canvas::LayOutNewcomers() {
    if (Active().hasNewcomers) LayOutAll();
}

void Canvas::LayOutTree(std::vector<Element>& elements) {
    const glm::vec2 screen = Device::Get().ScreenSize();
    Object().SetWorldPosition(screen / 2.0f);
    Object().SetWorldScale(glm::vec2(Scale()));
    Place(Object().Position(), screen / Scale());
    for (int i = 0; i < Object().ChildCount(); ++i)
        Visit(Object().Child(i), GetRoom(), {.order = _order}, elements);
}

// The state is passed by value, so what an object changes reaches its descendants but not its
// siblings.
void Canvas::Visit(const SceneObject& object, const Room& above, Element state,
                   std::vector<Element>& elements) {
    if (!object.IsSwitchedOn() && !ArtAtlas::Get().IsForeseeing()) return;
    state.rect = nullptr;
    UIRect* const rect = object.Find<UIRect>();
    if (rect) {
        // A rectangle that throws is logged and the walk goes on, so the rest of the UI still gets
        // its layout.
        try {
            rect->LayOut(above);
        } catch (...) {
            LogCaught(ClassName(*rect));
        }
        state.rect = rect;
        if (rect->Clips())
            state.clip = state.clip.Within({rect->ScreenPoint({0, 0}), rect->ScreenPoint({1, 1})});
    }
    if (const auto* group = object.Find<OpacityGroup>(); group && group->IsEnabled()) {
        // Below an opacity of 0.5, a group of 0.8 gives 0.4, or 0.8 if it fades alone. The touch
        // flags can be turned off on the way down, but not on again.
        state.opacity = group->FadesAlone() ? group->Opacity() : state.opacity * group->Opacity();
        state.isInteractable &= group->IsInteractable();
        state.blocksTouches &= group->BlocksTouches();
    }
    // Replaces the inherited order instead of adding to it. CanvasOrder is read afterwards and so
    // wins on the same object.
    if (const auto* inner = object.Find<Canvas>()) state.order = inner->Order();
    if (const auto* lifted = object.Find<CanvasOrder>(); lifted && lifted->IsEnabled())
        state.order = lifted->order;
    if (const auto* button = object.Find<Button>();
        button && !button->IsInteractable() && button->FadesWhenOff()) {
        state.opacity *= DisabledOpacity;
        state.grey = DisabledGrey;
    }
    if (const auto* graphic = object.Find<UIGraphic>(); rect && graphic && graphic->IsEnabled()) {
        // The pointer is set on the copy, so that state stays without a graphic for the renderer
        // and the children.
        elements.push_back(state);
        elements.back().graphic = graphic;
    }
    if (const auto* renderer = object.Find<Renderer>();
        renderer && renderer->IsEnabled() && renderer->GetSortingLayer() == SortingLayer::OnCanvas) {
        elements.push_back(state);
        elements.back().renderer = renderer;
    }
    const Room nothing{glm::vec2(0), glm::vec2(0)};
    for (int i = 0; i < object.ChildCount(); ++i)
        Visit(object.Child(i), rect ? rect->RoomFor(i) : nothing, state, elements);
}

// True if it is transparent or completely clipped.
bool Canvas::Element::IsOutOfSight() const {
    if (opacity <= 0 || clip.IsEmpty()) return true;
    // Elements with a renderer aren't tested by rectangle, nor are those that nothing above has
    // clipped.
    if (!graphic || clip == ClipBox()) return false;
    // Takes the bounds of the four corners, as a rotated rectangle may have its extremes at any of
    // them.
    ClipBox box{rect->ScreenPoint({0, 0}), rect->ScreenPoint({0, 0})};
    for (const glm::vec2 corner : {glm::vec2(0, 1), glm::vec2(1, 0), glm::vec2(1, 1)}) {
        const glm::vec2 point = rect->ScreenPoint(corner);
        box = {glm::min(box.from, point), glm::max(box.to, point)};
    }
    // At a world scale of 1.5, the 100 units become a margin of 150 pixels.
    const glm::vec2 beyond = glm::vec2(MaxBeyondRect * rect->Object().WorldScale().y);
    return clip.Within({box.from - beyond, box.to + beyond}).IsEmpty();
}

void Canvas::Element::Draw(DrawList& list) const {
    // Preloading includes what isn't visible yet.
    if (!ArtAtlas::Get().IsForeseeing() && IsOutOfSight()) return;
    list.SetClip(clip);
    list.SetFade(opacity);
    if (renderer) return renderer->Draw(list);

    Paint paint{.tint = graphic->Tint()};
    paint.effects.grey = grey;
    const GraphicEffects& effects = graphic->GetEffects();
    const bool hasEffects = effects != GraphicEffects();
    if (hasEffects)
        list.SetGraphicEffects(effects, list.PlacementOf(graphic->Object()).Moved(rect->Middle()),
                               graphic->DrawnSize(*rect));
    graphic->Draw(list, *rect, paint);
    if (hasEffects) list.ResetGraphicEffects();
}

void Canvas::DrawAll(DrawList& list) {
    LayOutAll();
    list.SetGrownScale(Scale());
    for (const Element& element : Active().elements) element.Draw(list);
    list.SetGrownScale(0);
}

void Canvas::Prepare(const Template& view, SceneObject& parent, Resolver* services) {
    const auto* room = parent.FindAbove<UIRect>();
    if (!room || !Window::IsOpen()) return;
    // The room read below comes from the parent's rectangle, which may not have been placed yet.
    LayOutNewcomers();
    // Has to live through building, visiting and drawing: meanwhile Visit enters switched-off
    // objects and Draw leaves out its visibility test.
    const ArtAtlas::Foresight foresight;
    SceneObject& holder = parent.AddChild("Foreseen");  // inactive, so that no component gets its OnCreate
    holder.SetActive(false);
    Guarded("Canvas", [&] {
        // A local list keeps pointers to this temporary tree out of the shared one, and is gone
        // before holder is destroyed.
        std::vector<Element> elements;
        Visit(Instantiate(view, holder, {.services = services}), room->GetRoom(), {}, elements);
        DrawList unseen;
        unseen.Begin(1);
        unseen.SetGrownScale(Scale());
        for (const Element& element : elements) element.Draw(unseen);
    });
    holder.Destroy();
}

bool Canvas::IsPreparing() {
    return ArtAtlas::Get().IsForeseeing();
}

void Canvas::Prepare(const std::vector<Sprite>& sprites, float scale) {
    if (Active().all.empty() || !Window::IsOpen()) return;
    for (const Sprite& sprite : sprites) ArtAtlas::Get().Prepare(sprite, Scale() * scale);
}

template <class Target>
static SceneObject* TargetAt(SceneObject* object) {
    while (object && !object->Find<Target>()) object = object->Parent();
    return object;
}

Canvas::Hit Canvas::HitAt(glm::vec2 screenPosition) {
    LayOutAll();
    const std::vector<Element>& elements = Active().elements;
    // Goes backwards, since what is drawn last lies on top. Opacity isn't looked at, so even a
    // transparent graphic can take the touch.
    for (auto element = elements.rbegin(); element != elements.rend(); ++element) {
        if (!element->graphic || !element->blocksTouches || !element->graphic->CatchesTouches()) continue;
        if (!element->clip.Contains(screenPosition) || !element->rect->Contains(screenPosition)) continue;
        // Still a hit, so that nothing beneath gets the touch, but without targets.
        if (!element->isInteractable) return {element->graphic};
        SceneObject* const object = &element->graphic->Object();
        SceneObject* target = TargetAt<ITouchTarget>(object);
        // A disabled button loses the touch target, yet an IDragTarget at or above the graphic is
        // still found.
        if (const auto* button = target ? target->Find<Button>() : nullptr;
            button && !button->IsInteractable())
            target = nullptr;
        return {element->graphic, target, TargetAt<IDragTarget>(object)};
    }
    return {};
}
