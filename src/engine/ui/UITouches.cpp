#include "engine/ui/UITouches.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/TypeName.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ITouchTarget.h"

#include <algorithm>

template <class... Args, class... Values>
static void Tell(const Ref<SceneObject>& object, void (ITouchTarget::*what)(Args...), Values... values) {
    if (!object) return;
    for (ITouchTarget* target : object->FindAll<ITouchTarget>())
        if (object) Guarded(ClassName(*target), [&] { (target->*what)(values...); });
}

UITouches& UITouches::Get() {
    static ProcessWide<UITouches> touches;
    return *touches;
}

bool UITouches::IsTaken(int finger) const {
    return std::any_of(_fingers.begin(), _fingers.end(),
                       [finger](const Finger& taken) { return taken.id == finger; });
}

bool UITouches::IsOverUI(glm::vec2 screenPosition) {
    return Canvas::HitAt(screenPosition).graphic != nullptr;
}

void UITouches::Process() {
    // A finger that left counts as taken during the frame in which it leaves.
    std::erase_if(_fingers, [](const Finger& finger) {
        const Touch* const touch = Input::Get().Find(finger.id);
        return !touch || touch->phase == TouchPhase::Began;
    });

    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.phase == TouchPhase::Began) {
            const Canvas::Hit hit = Canvas::HitAt(touch.position);
            if (!hit.graphic) continue;
            _fingers.push_back({touch.finger, touch.position, hit.target, true});
            Tell(hit.target, &ITouchTarget::OnEnter);
            Tell(hit.target, &ITouchTarget::OnPress, touch.position);
            continue;
        }
        const auto finger = std::find_if(_fingers.begin(), _fingers.end(),
                                         [&](const Finger& taken) { return taken.id == touch.finger; });
        if (finger == _fingers.end()) continue;
        const glm::vec2 way = touch.position - finger->position;
        const Ref<SceneObject> target = finger->target;
        finger->position = touch.position;
        if (!target) continue;
        const bool isOver =
            touch.phase != TouchPhase::Cancelled && target == Canvas::HitAt(touch.position).target;
        const bool wasOver = std::exchange(finger->isOver, isOver);
        if (touch.IsDown()) {
            if (isOver != wasOver) Tell(target, isOver ? &ITouchTarget::OnEnter : &ITouchTarget::OnExit);
            if (way != glm::vec2(0)) Tell(target, &ITouchTarget::OnDrag, touch.position, way);
        } else {
            Tell(target, &ITouchTarget::OnRelease);
            if (isOver) Tell(target, &ITouchTarget::OnClick);
            if (wasOver) Tell(target, &ITouchTarget::OnExit);
        }
    }
}
