#include "engine/ui/Canvas.h"

#include "engine/core/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/draw/Painter.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIGraphic.h"

#include <algorithm>
#include <vector>

constexpr glm::vec2 SmallestSize{1080, 1920};

constexpr float DisabledOpacity = 0.6f, DisabledGrey = 0.8f;

// The canvases that are seen, lowest first, what lies on them, and how they get into the frame.
struct ActiveCanvases {
    std::vector<Canvas*> all;
    std::vector<Canvas::Element> elements;
    Subscription drawing;
};

static ActiveCanvases& Active() {
    static ProcessWide<ActiveCanvases> canvases;
    return *canvases;
}

Canvas::Canvas(Settings settings) : UIRect(UIRect::Settings{}), _order(settings.order) {}

void Canvas::OnEnable() {
    ActiveCanvases& active = Active();
    if (active.all.empty()) active.drawing = Painter::Get().OnDrawScreen.Subscribe(&Canvas::DrawAll);
    active.all.push_back(this);
}

void Canvas::OnDisable() {
    std::erase(Active().all, this);
}

float Canvas::Scale() const {
    const glm::vec2 scale = Device::Get().ScreenSize() / SmallestSize;
    return std::min(scale.x, scale.y);
}

void Canvas::LayOutAll() {
    std::vector<Canvas*>& canvases = Active().all;
    const auto isLower = [](const Canvas* a, const Canvas* b) { return a->_order < b->_order; };
    if (!std::is_sorted(canvases.begin(), canvases.end(), isLower))
        std::stable_sort(canvases.begin(), canvases.end(), isLower);
    std::vector<Element>& elements = Active().elements;
    elements.clear();
    for (Canvas* canvas : canvases) canvas->LayOutTree();
    std::ranges::stable_sort(elements, {}, &Element::order);
}

void Canvas::LayOutTree() {
    const glm::vec2 screen = Device::Get().ScreenSize();
    Object().SetWorldPosition(screen / 2.0f);
    Object().SetWorldScale(glm::vec2(Scale()));
    Place(Object().Position(), screen / Scale());
    const Element whole{this, nullptr, nullptr, {}, 1, 0, true, true, _order};
    for (int i = 0; i < Object().ChildCount(); ++i) Visit(Object().Child(i), GetRoom(), whole);
}

void Canvas::Visit(const SceneObject& object, const Room& above, Element state) {
    if (!object.IsActive()) return;
    Room room{glm::vec2(0), glm::vec2(0)};
    state.rect = nullptr;
    UIRect* const rect = object.Find<UIRect>();
    if (rect) {
        rect->LayOut(above);
        state.rect = rect;
        if (rect->Clips())
            state.clip = state.clip.Within({rect->ScreenPoint({0, 0}), rect->ScreenPoint({1, 1})});
    }
    if (const auto* group = object.Find<OpacityGroup>(); group && group->IsActive()) {
        state.opacity *= group->Opacity();
        state.isInteractable &= group->IsInteractable();
        state.blocksTouches &= group->BlocksTouches();
    }
    if (const auto* lifted = object.Find<CanvasOrder>()) state.order = lifted->order;
    if (const auto* button = object.Find<Button>(); button && !button->IsInteractable()) {
        state.opacity *= DisabledOpacity;
        state.grey = DisabledGrey;
    }
    state.graphic = object.Find<UIGraphic>();
    if (state.rect && state.graphic && state.graphic->IsActive()) Active().elements.push_back(state);
    state.graphic = nullptr;
    state.renderer = object.Find<Renderer>();
    if (state.renderer && state.renderer->IsActive() &&
        state.renderer->GetSortingLayer() == SortingLayer::OnCanvas)
        Active().elements.push_back(state);
    state.renderer = nullptr;
    for (int i = 0; i < object.ChildCount(); ++i)
        Visit(object.Child(i), rect ? rect->RoomFor(i) : room, state);
}

void Canvas::DrawAll(DrawList& list) {
    LayOutAll();
    for (const Element& element : Active().elements) {
        if (element.opacity <= 0 || element.clip.IsEmpty()) continue;
        list.SetClip(element.clip);
        list.SetFade(element.opacity);
        if (element.renderer) {
            element.renderer->Draw(list);
            continue;
        }
        Paint paint{.tint = element.graphic->Tint()};
        paint.effects.grey = element.grey;
        element.graphic->Draw(list, *element.rect, paint);
    }
}

template <class Target>
static SceneObject* TargetAt(SceneObject* object) {
    while (object && !object->Find<Target>()) object = object->Parent();
    return object;
}

Canvas::Hit Canvas::HitAt(glm::vec2 screenPosition) {
    LayOutAll();
    const std::vector<Element>& elements = Active().elements;
    for (auto element = elements.rbegin(); element != elements.rend(); ++element) {
        if (!element->graphic || !element->blocksTouches || !element->graphic->CatchesTouches()) continue;
        if (!element->clip.Contains(screenPosition) || !element->rect->Contains(screenPosition)) continue;
        if (!element->isInteractable) return {element->graphic};
        SceneObject* const object = &element->graphic->Object();
        return {element->graphic, TargetAt<ITouchTarget>(object), TargetAt<IDragTarget>(object)};
    }
    return {};
}
