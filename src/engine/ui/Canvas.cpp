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

namespace {

// The canvases that are seen, lowest first, and how they get into the frame.
struct ActiveCanvases {
    std::vector<Canvas*> all;
    Subscription drawing;
};

ActiveCanvases& Active() {
    static ProcessWide<ActiveCanvases> canvases;
    return *canvases;
}

}  // namespace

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
    for (Canvas* canvas : canvases) canvas->LayOutTree();
}

void Canvas::LayOutTree() {
    const glm::vec2 screen = Device::Get().ScreenSize();
    Object().SetWorldPosition(screen / 2.0f);
    Object().SetWorldScale(glm::vec2(Scale()));
    Place(Object().Position(), screen / Scale());
    _elements.clear();
    const Element whole{this, nullptr, 1, 0, true, true};
    for (int i = 0; i < Object().ChildCount(); ++i) Visit(Object().Child(i), GetRoom(), whole);
}

void Canvas::Visit(const SceneObject& object, const Room& above, Element state) {
    if (!object.IsActive()) return;
    Room room{glm::vec2(0), glm::vec2(0)};
    state.rect = nullptr;
    if (UIRect* const rect = object.Find<UIRect>()) {
        rect->LayOut(above);
        room = rect->GetRoom();
        state.rect = rect;
    }
    if (const auto* group = object.Find<OpacityGroup>(); group && group->IsActive()) {
        state.opacity *= group->Opacity();
        state.isInteractable &= group->IsInteractable();
        state.blocksTouches &= group->BlocksTouches();
    }
    if (const auto* button = object.Find<Button>(); button && !button->IsInteractable()) {
        state.opacity *= DisabledOpacity;
        state.grey = DisabledGrey;
    }
    state.graphic = object.Find<UIGraphic>();
    if (state.rect && state.graphic && state.graphic->IsActive()) _elements.push_back(state);
    for (int i = 0; i < object.ChildCount(); ++i) Visit(object.Child(i), room, state);
}

void Canvas::DrawAll(DrawList& list) {
    LayOutAll();
    for (const Canvas* canvas : Active().all)
        for (const Element& element : canvas->_elements) {
            if (element.opacity <= 0) continue;
            Paint paint{.tint = element.graphic->Tint()};
            paint.tint.a *= element.opacity;
            paint.effects.grey = element.grey;
            element.graphic->Draw(list, *element.rect, paint);
        }
}

static SceneObject* TargetAt(SceneObject* object) {
    while (object && !object->Find<ITouchTarget>()) object = object->Parent();
    return object;
}

Canvas::Hit Canvas::HitAt(glm::vec2 screenPosition) {
    LayOutAll();
    const std::vector<Canvas*>& canvases = Active().all;
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        const std::vector<Element>& elements = (*canvas)->_elements;
        for (auto element = elements.rbegin(); element != elements.rend(); ++element) {
            if (!element->blocksTouches || !element->graphic->CatchesTouches()) continue;
            if (!element->rect->Contains(screenPosition)) continue;
            return {element->graphic,
                    element->isInteractable ? TargetAt(&element->graphic->Object()) : nullptr};
        }
    }
    return {};
}
