/*
 * Runs the frame phases over sorted lists of active components. An entering component first waits
 * in `_new`; StartNew moves it on to the lists of the callbacks that it overrides, and from then
 * on it enters and leaves those directly. Destroyed objects are held here as well, so that
 * pointers collected during a frame outlast the callbacks.
 */
#include "engine/scene/FrameCallbacks.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

FrameCallbacks& FrameCallbacks::Get() {
    static ProcessWide<FrameCallbacks> callbacks;
    return *callbacks;
}

FrameCallbacks::~FrameCallbacks() {
    FreeDestroyed();
}

// A component that still waits in `_entering` is simply erased. One in the sorted list is replaced
// by null, because Run may be walking that list by index, and erasing would make it skip the next
// component.
void FrameCallbacks::List::Remove(Component& component) {
    if (std::erase(_entering, &component)) return;
    const auto found = std::find(_components.begin(), _components.end(), &component);
    if (found == _components.end()) return;
    *found = nullptr;
    _hasGaps = true;
}

void FrameCallbacks::List::TakeIn() {
    if (_hasGaps) std::erase(_components, nullptr);
    _hasGaps = false;
    for (Component* entering : _entering) {
        // A newcomer goes behind those of equal order: one with order 0 entering a list with -1, 0
        // and 5 lands at index 2.
        const auto place = std::upper_bound(_components.begin(), _components.end(), entering,
                                            [](const Component* a, const Component* b) {
                                                return a->_kind->updateOrder < b->_kind->updateOrder;
                                            });
        _components.insert(place, entering);
    }
    _entering.clear();
}

template <class Call>
void FrameCallbacks::List::Run(Call&& call) {
    TakeIn();
    for (std::size_t i = 0; i < _components.size(); ++i)
        if (Component* component = _components[i]) Guarded(component->_kind->name, [&] { call(*component); });
}

void FrameCallbacks::StartNew() {
    // Components that are created by an OnStart start in the same frame.
    while (!_new.IsEmpty())
        _new.Run([&](Component& component) {
            _new.Remove(component);
            // Must be set before Enter, which would otherwise put the component back into `_new`
            // and keep the loop going. OnStart comes last, so that disabling itself there removes
            // the component from the lists it has just entered.
            component._hasStarted = true;
            Enter(component);
            component.OnStart();
        });
}

void FrameCallbacks::Update() {
    _updated.Run([](Component& component) { component.OnUpdate(); });
}

void FrameCallbacks::PhysicsStep(float seconds) {
    _stepped.Run([seconds](Component& component) { component.OnPhysicsStep(seconds); });
}

void FrameCallbacks::LateUpdate() {
    _lateUpdated.Run([](Component& component) { component.OnLateUpdate(); });
}

void FrameCallbacks::Enter(Component& component) {
    const ComponentKind& kind = *component._kind;
    if (!component._hasStarted) {
        // A component without OnStart passes through here too, so its other frame callbacks begin
        // only after a start phase.
        if (kind.hasStart || kind.hasUpdate || kind.hasPhysicsStep || kind.hasLateUpdate) _new.Add(component);
        return;
    }
    if (kind.hasUpdate) _updated.Add(component);
    if (kind.hasPhysicsStep) _stepped.Add(component);
    if (kind.hasLateUpdate) _lateUpdated.Add(component);
}

void FrameCallbacks::Leave(Component& component) {
    const ComponentKind& kind = *component._kind;
    if (!component._hasStarted) {
        _new.Remove(component);
        return;
    }
    if (kind.hasUpdate) _updated.Remove(component);
    if (kind.hasPhysicsStep) _stepped.Remove(component);
    if (kind.hasLateUpdate) _lateUpdated.Remove(component);
}

void FrameCallbacks::KeepUntilFrameEnds(std::shared_ptr<SceneObject> destroyed) {
    _destroyed.push_back(std::move(destroyed));
}

void FrameCallbacks::FreeDestroyed() {
    // A destructor may destroy further objects.
    while (!_destroyed.empty()) {
        // Taken out of the vector first, so that the object dies at the end of this block, when
        // its destructor may append to `_destroyed`.
        auto last = std::move(_destroyed.back());
        _destroyed.pop_back();
    }
}
