#include "engine/ui/UITouches.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/TypeName.h"
#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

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
            _fingers.push_back({touch.finger, touch.position, hit.target});
            if (hit.target) Guarded(ClassName(*hit.target), [&] { hit.target->OnPress(touch.position); });
            continue;
        }
        const auto finger = std::find_if(_fingers.begin(), _fingers.end(),
                                         [&](const Finger& taken) { return taken.id == touch.finger; });
        if (finger == _fingers.end()) continue;
        const glm::vec2 way = touch.position - finger->position;
        const Ref<ITouchTarget> target = finger->target;
        finger->position = touch.position;
        if (!target) continue;
        Guarded(ClassName(*target), [&] {
            if (touch.IsDown()) {
                if (way != glm::vec2(0)) target->OnDrag(touch.position, way);
                return;
            }
            const bool isStillThere =
                touch.phase == TouchPhase::Ended && target == Canvas::HitAt(touch.position).target;
            target->OnRelease();
            if (isStillThere && target) target->OnClick();
        });
    }
}
