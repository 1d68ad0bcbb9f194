/*
 * Turns the touches of a frame into enter, press, release, click, exit and drag calls on UI
 * objects. Process() first drops finished fingers, then hands new touches to Begin(), which stores
 * what was hit, and offers later ones to PullsAlong(); a touch that isn't a drag is handled as a
 * press. The entries in _fingers carry this state between frames. FindNewBeside() relies on them,
 * so call it after Process() in the same frame.
 */
#include "engine/ui/UITouches.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/TypeName.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ITouchTarget.h"

#include <algorithm>
#include <utility>

#include <glm/geometric.hpp>

// In canvas units. More than a thumb moves while it presses a button.
constexpr float MinPull = 24;

// Calls the method on the object's touch targets in turn. A handler may destroy the object, so the
// reference is tested again before each call.
template <class... Args, class... Values>
static void Notify(const Ref<SceneObject>& object, void (ITouchTarget::*what)(Args...), Values... values) {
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

const Touch* UITouches::FindNewBeside() const {
    for (const Touch& touch : Input::Get().Touches())
        if (touch.phase == TouchPhase::Began && !IsTaken(touch.finger)) return &touch;
    return nullptr;
}

bool UITouches::IsOverUI(glm::vec2 screenPosition) {
    return Canvas::HitAt(screenPosition).graphic != nullptr;
}

bool UITouches::IsAnotherBusy(int finger) const {
    // Objects that were destroyed or hidden under a finger don't count.
    const auto isThere = [](const Ref<SceneObject>& object) { return object && object->IsActive(); };
    const auto presses = [&](const Finger& other) {
        return isThere(other.target) && other.target->Find<Button>();
    };
    return std::ranges::any_of(_fingers, [&](const Finger& other) {
        return other.id != finger && (presses(other) || (other.isPulling && isThere(other.dragged)));
    });
}

// Walks up from the innermost drag target to the first one that accepts the direction. An inner
// target that refuses a vertical pull thus leaves it to an outer one.
static SceneObject* TakerOf(glm::vec2 way, SceneObject* object) {
    for (; object; object = object->Parent())
        if (const auto* target = object->Find<IDragTarget>(); target && target->TakesDrag(way)) return object;
    return nullptr;
}

bool UITouches::PullsAlong(Finger& finger, const Touch& touch, glm::vec2 way) {
    if (!finger.dragged) return false;
    if (!finger.isPulling) {
        const glm::vec2 sincePress = touch.position - finger.pressedAt;
        // The threshold is scaled to the units of touch positions: at a scale of 2, the finger has
        // to move 48 from where it came down.
        if (glm::length(sincePress) < MinPull * Canvas::Scale()) return false;
        if (IsAnotherBusy(finger.id)) return false;
        SceneObject* const taker = TakerOf(sincePress, &*finger.dragged);
        if (!taker) return false;
        finger.dragged = *taker;
        finger.isPulling = true;
        // The press is cleared before its handlers run, so lifting the finger later brings no
        // click.
        const Ref<SceneObject> left = std::exchange(finger.target, {});
        Notify(left, &ITouchTarget::OnRelease);
        if (finger.isOver) Notify(left, &ITouchTarget::OnExit);
        // The handlers above may have destroyed the drag target.
        if (!finger.dragged) return true;
    }
    auto* const pulled = finger.dragged->Find<IDragTarget>();
    // Lifting or cancelling ends the drag. OnPull() gets the latest step, not the whole distance
    // since the press.
    finger.isPulling = touch.IsDown();
    Guarded("UITouches", [&] { finger.isPulling ? pulled->OnPull(way) : pulled->OnLetGo(); });
    return true;
}

void UITouches::Begin(const Touch& touch) {
    const Canvas::Hit hit = Canvas::HitAt(touch.position);
    if (!hit.graphic) return;
    Finger finger{.id = touch.finger, .position = touch.position, .pressedAt = touch.position};
    // The finger is still stored, but without a target, so that it counts as taken and does
    // nothing else.
    if (IsAnotherBusy(touch.finger)) {
        _fingers.push_back(finger);
        return;
    }
    finger.target = hit.target;
    finger.dragged = hit.dragged;
    finger.isOver = true;
    _fingers.push_back(finger);
    if (hit.dragged) Guarded("UITouches", [&] { hit.dragged->Find<IDragTarget>()->OnTouched(); });
    Notify(hit.target, &ITouchTarget::OnEnter);
    Notify(hit.target, &ITouchTarget::OnPress, touch.position);
}

void UITouches::Process() {
    // Lifted fingers are only removed now, so that they count as taken for the rest of that frame.
    std::erase_if(_fingers, [](const Finger& finger) {
        const Touch* const touch = Input::Get().Find(finger.id);
        // A touch that begins under a known number is a new press, so the old entry has to go
        // before Begin() adds another.
        return !touch || touch->phase == TouchPhase::Began;
    });

    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.phase == TouchPhase::Began) {
            Begin(touch);
            continue;
        }
        const auto finger = std::find_if(_fingers.begin(), _fingers.end(),
                                         [&](const Finger& taken) { return taken.id == touch.finger; });
        if (finger == _fingers.end()) continue;
        const glm::vec2 way = touch.position - finger->position;
        const Ref<SceneObject> target = finger->target;
        finger->position = touch.position;
        if (PullsAlong(*finger, touch, way)) continue;
        if (!target) continue;
        const bool isOver =
            touch.phase != TouchPhase::Cancelled && target == Canvas::HitAt(touch.position).target;
        const bool wasOver = std::exchange(finger->isOver, isOver);
        if (touch.IsDown()) {
            if (isOver != wasOver) Notify(target, isOver ? &ITouchTarget::OnEnter : &ITouchTarget::OnExit);
        } else {
            // A finger lifted just after sliding off gets release and exit; one that had left
            // earlier gets release alone. A cancelled touch counts as outside, so it can't click.
            finger->target = nullptr;
            Notify(target, &ITouchTarget::OnRelease);
            if (isOver) Notify(target, &ITouchTarget::OnClick);
            if (wasOver) Notify(target, &ITouchTarget::OnExit);
        }
    }
}
